/*
 * Opens a screen with two tabs, leaves the first one, comes back and expects the first to be
 * selected again.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import Tab from 'vant/es/tab'
import { openScreen } from '@tests/openScreen'
import PanelTabs from './PanelTabs.vue'

test('the first tab is open again whenever the user comes back', async () => {
  const tabs = () => ['个人信息', '资质管理'].map((title) => h(Tab, { title }, () => `这是${title}`))
  const { page, tap, comeBack } = openScreen(
    { render: () => h(PanelTabs, null, tabs) },
    '/pages/member/index/index',
    {},
  )
  const open = () => page.querySelector('[role=tab][aria-selected=true]')?.textContent.trim()
  // The second round starts from a tab that was reset by a return, which shows that the reset
  // works more than once.
  for (let time = 1; time <= 2; time++) {
    await expect.poll(open).toBe('个人信息')
    await tap('资质管理')
    await expect.poll(open).toBe('资质管理')
    comeBack()
  }
  await expect.poll(open).toBe('个人信息')
})
