/*
 * Mounts the popup with one linked advert and taps its close control, then its picture, to see the
 * callback run and the link become the top screen.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@tests/mount'
import { formatAddress, parseAddress, relaunch, topScreen } from '@/platform/screens'
import { noLink } from '@/services/link'
import DiyPopup from './diy-popup.vue'

test('a popup advert leads to its campaign, or closes', async () => {
  relaunch(parseAddress('/pages/index/index/index'))
  // The test ends on the goods list, so the screens are reset even if an expectation fails.
  onTestFinished(() => relaunch(parseAddress('/')))
  const close = vi.fn()
  const wap_url = '/pages/goods/list/list?category_id=3'
  const popWindow = { imageUrl: 'upload/a.png', count: 0, link: { ...noLink, wap_url } }
  const page = mount(DiyPopup, { popWindow, onClose: close })
  await nextTick()
  page.querySelector<HTMLElement>('[aria-label=关闭]')?.click()
  expect(close).toHaveBeenCalledOnce()
  page.querySelector('img')?.click()
  expect(formatAddress(topScreen.value)).toBe(wap_url)
})
