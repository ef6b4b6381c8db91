/*
 * Plays the friend who opens an invitation to a group of five. The helper open sets how many have
 * joined, how many seconds are left and whether the group is the customer's own; the tests then
 * check the wording, the question before joining, the way back from a login and the refusal for an
 * own group.
 */
import { expect, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { endLogin } from '@/services/session'
import { acceptLogin } from '@tests/acceptLogin'
import { openScreen } from '@tests/openScreen'
import { openPopups } from '@tests/openPopups'
import Invitation from './order.vue'

const hour = 3600
const goods = { pintuan_id: 7, goods_name: '枸杞子', goods_state: 1, stock: 9, group_num: 12 }
const group = { sku_name: '枸杞子 250g', pintuan_num: 5, pintuan_price: '19.90' }

/** Opens an invitation to a group for five customers. */
function open(pintuan_count: number, left: number, is_self = 0) {
  // Whole seconds. The time left is added to it, so -1 gives a group that ended a second ago.
  const now = Math.floor(Date.now() / 1000)
  return openScreen(Invitation, '/promotionpages/pintuan/order/order?pintuan_id=7&group_id=9', {
    'pintuangroup/info': { ...group, pintuan_count, is_self, end_time: now + left },
    'pintuan/api/goods/detail': { goods_sku_detail: { ...goods, end_time: now + 9 * hour } },
  })
}

// One empty seat stands for however many are free: 2 of 5 joined leave three places, yet the last
// column says 1. Only a full group shows none.
test.each([
  ['two have joined', 2, hour, '等待参团，仅剩3个名额 去参团', 1],
  ['all have joined', 5, hour, '该团已满员 我来开团', 0],
  ['the time is over', 2, -1, '活动已结束 我来开团', 1],
])('an invitation says whether there is room: %s', async (_, count, left, text, places) => {
  const { page, shows } = open(count, left)
  // The 12 comes from the goods and the rest from the group, so this text waits for both answers.
  await shows('枸杞子 250g 5人团，已团12次 ￥19.90')
  await shows(text)
  expect(page.querySelectorAll('[alt=空位]')).toHaveLength(places)
})

test('a customer who wants to join is told how many others still can', async () => {
  const { tap } = open(2, hour)
  await tap('去参团')
  // The first popup is undefined until the question opens, which keeps waitUntil going.
  const question = await vi.waitUntil(() => openPopups()[0], { timeout: 20_000 })
  expect(question.props).toMatchObject({ left: '仅剩3个名额,' })
})

test('a friend who has to log in first gets back to the same group', async () => {
  const { shows, tap, comeBack } = open(2, hour)
  endLogin()
  comeBack()
  await shows('等待参团')
  await tap('去参团')
  expect(await acceptLogin()).toMatch(/order\?pintuan_id=7&group_id=9/)
})

test('a customer can’t join their own group', async () => {
  // The notice is shared state, so a title left from earlier could otherwise be taken for the
  // refusal.
  notice.title = ''
  const { tap } = open(2, hour, 1)
  await tap('去参团')
  expect(notice.title).toBe('您不能参与自己的团')
})
