import type { Component } from 'vue'
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import CommissionLedger from './fenxiao/bill/parts/CommissionLedger.vue'
import Follow from './fenxiao/follow/follow.vue'
import FenxiaoGoods from './fenxiao/goods_list/goods_list.vue'
import Municipal from './fenxiao/municipal/municipal.vue'
import FenxiaoOrders from './fenxiao/order/order.vue'
import Relation from './fenxiao/relation/relation.vue'
import Team from './fenxiao/team/team.vue'
import Account from './member/account/account.vue'
import Withdrawals from './member/withdrawal/withdrawal.vue'
import Recharges from './recharge/order_list/order_list.vue'

test.each<[address: string, screen: Component, path: string, row: string, rowOf: (id: number) => object]>([
  ['fenxiao/bill/bill', CommissionLedger, 'account/page', '.ledger-record', (id) => ({ id })],
  [
    'fenxiao/follow/follow',
    Follow,
    'goodscollect/page',
    '.fenxiao-card',
    (sku_id) => ({ sku_id, goods_id: 3 }),
  ],
  [
    'fenxiao/goods_list/goods_list',
    FenxiaoGoods,
    'goods/page',
    '.fenxiao-card',
    (sku_id) => ({ sku_id, goods_id: 3 }),
  ],
  ['fenxiao/order/order', FenxiaoOrders, 'newPage', '.fenxiao-order', (order_id) => ({ order_id })],
  ['fenxiao/relation/relation', Relation, 'newMemberPage', '.fenxiao-order', (order_id) => ({ order_id })],
  ['fenxiao/team/team', Team, 'fenxiao/team', '.customer-row', (member_id) => ({ member_id })],
  ['fenxiao/municipal/municipal', Municipal, 'subTeam', '.customer-row', (member_id) => ({ member_id })],
  ['member/account/account', Account, 'bankaccount/page', '.payout-account', (id) => ({ id })],
  ['member/withdrawal/withdrawal', Withdrawals, 'withdraw/page', '.withdrawal-record', (id) => ({ id })],
  [
    'recharge/order_list/order_list',
    Recharges,
    'order/page',
    '.recharge-record',
    (id) => ({ order_no: `CZ${id}` }),
  ],
])('%s goes on after its first page, and shows once what has moved to the next one', async (...list) => {
  const [address, screen, path, row, rowOf] = list
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  let size = 0
  const { page } = openScreen(screen, `/otherpages/${address}`, {
    [path]: (fields) => {
      size = Number(fields.page_size)
      const first = fields.page === '1' ? 1 : size
      const count = fields.page === '1' ? size : 2
      return { list: Array.from({ length: count }, (_, index) => rowOf(first + index)) }
    },
  })
  await expect.poll(() => size && page.querySelectorAll(row).length - size).toBe(1)
})
