/*
 * Checks the screen a customer shares a group from, and its counterpart for rebates. One group
 * with 2 of 5 places taken feeds all tests, which vary it through copies: as it is, it can be
 * shared; full, it offers no invitation; changed between two visits, it shows the new count or its
 * end.
 */
import { expect, test, vi } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import RebateShare from '../../rebate/rebate/share.vue'
import Share from './share.vue'

/**
 * The head is 101, and 104 is an ordinary member. The first test logs in as 104, so a link made in
 * the name of the head would be noticed.
 */
const group = {
  sku_name: '枸杞子 250g',
  sku_image: 'berries.png',
  pintuan_num: 5,
  pintuan_count: 2,
  member_list: [{ member_id: 101 }, { member_id: 104 }],
  head_id: 101,
  group_id: 9,
  pintuan_id: 7,
  order_id: 12,
  order_type: 2,
  group_end_time: Date.now() / 1000 + 3600,
}

test('any member of a group can invite friends in their own name, and look at their own order', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { shows, tap } = openScreen(Share, '/promotionpages/pintuan/share/share?id=5', {
    '/api/member/id': { code: 0, data: 104 },
    'order/detail': group,
  })
  await shows('还差3人成团')
  const path = '/promotionpages/pintuan/order/order?pintuan_id=7&group_id=9&source_member=104'
  const title = '还差3人拼团成功，枸杞子 250g'
  // The picture berries.png is expected in its big variant. Only the end is compared, so the
  // address it is loaded from doesn't matter.
  const imageUrl = expect.stringMatching(/berries_BIG\.png$/)
  // What is shared needs both the group and the member's id, which arrive separately, hence the
  // polling.
  await expect.poll(() => topScreen.value.share?.()).toEqual({ title, path, imageUrl })
  await tap('查看订单')
  const order = '/copyPage/order/detail_pickup/detail_pickup?order_id=12'
  await expect.poll(() => formatAddress(topScreen.value)).toBe(order)
})

test.each([
  ['group purchase', Share, '还差0人成团'],
  ['group rebate', RebateShare, '拼团已成功'],
])('nobody can be invited to a full %s', async (_, screen, full) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { shows, text } = openScreen(screen, '/promotionpages/pintuan/share/share?id=5', {
    'order/detail': { ...group, pintuan_count: 5 },
  })
  // Waiting for the full group and the order button first makes the missing invitation meaningful:
  // it isn't just still loading.
  await shows(full)
  await shows('查看订单')
  expect(text()).not.toContain('邀请好友')
})

test('a customer who comes back to their group sees how many have joined, and that the time is over', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const answers = { 'order/detail': group }
  const { page, shows, comeBack } = openScreen(
    RebateShare,
    '/promotionpages/rebate/rebate/share?id=5',
    answers,
  )
  await shows('还差3人成团 距结束还剩')
  expect(page.querySelectorAll('[alt=空位]')).toHaveLength(3)
  // A copy takes the place of the old answer, so the group shared by the tests stays as it is.
  answers['order/detail'] = { ...group, pintuan_count: 4 }
  comeBack()
  await shows('还差1人成团 距结束还剩')
  expect(page.querySelectorAll('[alt=空位]')).toHaveLength(1)
  // One second after the start of 1970, so long over. The spread also puts the count back to 2,
  // which means the message comes from the time and not from a full group.
  answers['order/detail'] = { ...group, group_end_time: 1 }
  comeBack()
  await shows('活动已结束')
})
