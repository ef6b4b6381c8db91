/*
 * Mounts the list of running groups on a stubbed reply of the shop and checks which groups appear
 * and what a tap on a join button does. `show` fixes the member's id at 7 and the shop's time at
 * 1000, so `end_time` and `head_id` decide each case. One test is refused the member's own group;
 * the other confirms the popup and follows the chosen group to `onJoin`.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { notice } from '@/platform/dialogs/dialogs'
import { openPopups } from '@tests/openPopups'
import { pintuanGroups } from '../pintuan/contract'
import { pintuanMode } from '../pintuan/goodsScreen'
import RunningGroups from './running-groups.vue'

const group = { group_id: 1, pintuan_num: 5, pintuan_count: 2, head_id: 7 }

/** Shows groups to the member with the id 7, who can join them. */
function show(data: object[], onJoin?: (action: object) => void) {
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  vi.stubGlobal('CSS', { supports: () => true })
  // Any request gets this reply, whatever its address.
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, timestamp: 1000, data })))
  const page = mount(RunningGroups, {
    groups: pintuanGroups,
    mode: pintuanMode,
    goodsId: 3,
    memberId: 7,
    onJoin,
  })
  return page
}

/** The buttons for joining, in the order of the groups. */
const joinButtons = (page: HTMLElement) =>
  [...page.querySelectorAll('button')].filter(({ textContent }) => textContent.includes('去拼单'))

test('goods show the groups that still take members, and nobody joins a group twice', async () => {
  // With the shop's time at 1000, a group ending at 1001 is still listed and one ending at 1000 is
  // not.
  const page = show([
    { ...group, nickname: '惠民诊所', end_time: 1001 },
    { ...group, nickname: '和安堂', end_time: 1000 },
  ])
  await vi.waitUntil(() => page.textContent.includes('惠民诊所'))
  expect(page.textContent).toContain('还差3人拼成')
  expect(page.textContent).not.toContain('和安堂')
  joinButtons(page)[0]?.click()
  expect(notice.title).toBe('您不能参与自己的团')
})

test('a customer joins the group whose button was tapped, out of several', async () => {
  const join = vi.fn()
  // 2000 − 1000 leaves 1000 seconds, which is 16:40, so the minutes read 16, or 15 once more than
  // 40 seconds have gone by.
  const others = { ...group, head_id: 8, end_time: 2000 }
  const page = show([others, { ...others, group_id: 2, head_id: 9, pintuan_count: 4 }], join)
  await vi.waitUntil(() => joinButtons(page).length === 2)
  // Some seconds may have passed.
  expect(page.textContent.replace(/\s/g, '')).toMatch(/剩余00:1[56]/)
  joinButtons(page)[1]?.click()
  const question = await vi.waitUntil(() => openPopups()[0], { timeout: 20_000 })
  // The second group has 5 − 4 = 1 place left and member 9 as its head, which tells it from the
  // first.
  expect(question.props).toMatchObject({ left: '仅剩1个名额，', faces: { members: [{ member_id: 9 }] } })
  question.close(true)
  await vi.waitUntil(() => join.mock.calls.length)
  expect(join).toHaveBeenCalledWith({ mode: pintuanMode, group_id: 2 })
})
