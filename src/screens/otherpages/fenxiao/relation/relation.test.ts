/*
 * Opens a member's orders with and without a type in the link, and checks both the text for an
 * empty list and the request. Without a type, is_settlement is 0.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Relation from './relation.vue'

test.each([
  ['', '0', '暂无订单'],
  ['&type=2', '2', '暂无已结算订单'],
])('the orders of a member are those that the link names (%j)', async (type, is_settlement, text) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { shows, sentTo } = openScreen(Relation, `/otherpages/fenxiao/relation/relation?member_id=8${type}`, {
    'order/newMemberPage': { list: [] },
  })
  await shows(text)
  // One entry in the array means that the list is asked for once, with the right type from the
  // start.
  expect(sentTo('order/newMemberPage')).toMatchObject([{ member_id: '8', is_settlement, order_status: '' }])
})
