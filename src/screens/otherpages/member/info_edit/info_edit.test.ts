import { expect, test } from 'vitest'
import { openScreen } from '../../../../../tests/support/openScreen'
import InfoEdit from './info_edit.vue'

test.each([
  [0, '未知'],
  [1, '男'],
  [2, '女'],
])('a member whose sex is %i finds "%s" chosen', async (sex, name) => {
  const { page } = openScreen(InfoEdit, '/otherpages/member/info_edit/info_edit?action=sex', {
    '/member/info': { member_id: 7, sex },
  })
  const chosen = () => page.querySelector<HTMLInputElement>(':checked')?.labels?.[0]?.textContent.trim()
  await expect.poll(chosen).toBe(name)
})
