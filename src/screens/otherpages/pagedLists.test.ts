/*
 * Runs one scenario over many paged lists: the shop's rows shift between two requests, so the last
 * row of page one comes again as the first of page two. Each table row names a screen, the request
 * that feeds it, the selector of its rows and a way to make a row from a number. The test answers
 * the requests from these, using the page size the screen itself asks for, and then counts the
 * rows shown. It neither scrolls nor taps, so the further page has to be fetched without its help.
 */
import type { Component } from 'vue'
import { expect, test, vi } from 'vitest'
import { chosenStore } from '@/features/stores/chosenStore'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Zones from '../controlSales/goodsPage/index.vue'
import TopicGoods from '../promotionpages/topics/detail/detail.vue'
import CommissionLedger from './fenxiao/bill/parts/CommissionLedger.vue'
import Follow from './fenxiao/follow/follow.vue'
import FenxiaoGoods from './fenxiao/goods_list/goods_list.vue'
import Municipal from './fenxiao/municipal/municipal.vue'
import FenxiaoOrders from './fenxiao/order/order.vue'
import Relation from './fenxiao/relation/relation.vue'
import Team from './fenxiao/team/team.vue'
import Stores from './index/storelist/storelist.vue'
import Courses from './liveList/liveList.vue'
import Account from './member/account/account.vue'
import Withdrawals from './member/withdrawal/withdrawal.vue'
import Notices from './notice/list/list.vue'
import Recharges from './recharge/order_list/order_list.vue'
import Notes from './store_notes/note_list/note_list.vue'

// rowOf puts the number into the field that tells the rows of that list apart, while other fields
// such as goods_id stay the same in each row. answerOf is needed just where the answer isn't an
// object with a list, as for the courses, which come as a bare array.
test.each<
  [
    address: string,
    screen: Component,
    path: string,
    row: string,
    rowOf: (id: number) => object,
    answerOf?: (list: object[]) => object,
  ]
>([
  ['/otherpages/fenxiao/bill/bill', CommissionLedger, 'account/page', '.ledger-record', (id) => ({ id })],
  [
    '/otherpages/fenxiao/follow/follow',
    Follow,
    'goodscollect/page',
    '.fenxiao-card',
    (sku_id) => ({ sku_id, goods_id: 3 }),
  ],
  [
    '/otherpages/fenxiao/goods_list/goods_list',
    FenxiaoGoods,
    'goods/page',
    '.fenxiao-card',
    (sku_id) => ({ sku_id, goods_id: 3 }),
  ],
  [
    '/otherpages/fenxiao/order/order',
    FenxiaoOrders,
    'newPage',
    '.fenxiao-order',
    (order_id) => ({ order_id }),
  ],
  [
    '/otherpages/fenxiao/relation/relation',
    Relation,
    'newMemberPage',
    '.fenxiao-order',
    (order_id) => ({ order_id }),
  ],
  ['/otherpages/fenxiao/team/team', Team, 'fenxiao/team', '.customer-row', (member_id) => ({ member_id })],
  [
    '/otherpages/fenxiao/municipal/municipal',
    Municipal,
    'subTeam',
    '.customer-row',
    (member_id) => ({ member_id }),
  ],
  ['/otherpages/member/account/account', Account, 'bankaccount/page', '.payout-account', (id) => ({ id })],
  [
    '/otherpages/member/withdrawal/withdrawal',
    Withdrawals,
    'withdraw/page',
    '.withdrawal-record',
    (id) => ({ id }),
  ],
  [
    '/otherpages/recharge/order_list/order_list',
    Recharges,
    'order/page',
    '.recharge-record',
    (id) => ({ order_no: `CZ${id}` }),
  ],
  ['/otherpages/notice/list/list', Notices, 'notice/page', '.notice-row', (id) => ({ id })],
  ['/otherpages/index/storelist/storelist', Stores, 'store/page', '.store-row', (store_id) => ({ store_id })],
  [
    '/otherpages/store_notes/note_list/note_list',
    Notes,
    'notes/lists',
    '.note-card',
    (note_id) => ({ note_id }),
  ],
  [
    '/otherpages/liveList/liveList',
    Courses,
    'live/page',
    '.live-course',
    (course_id) => ({ course_id }),
    (list) => list,
  ],
  [
    '/promotionpages/topics/detail/detail?topic_id=3',
    TopicGoods,
    'topicgoods/page',
    '.topic-goods__card',
    (id) => ({ id, goods_attr_format: {} }),
  ],
  [
    '/controlSales/goodsPage/index',
    Zones,
    'salecontrol/lists',
    '.zone-card',
    (id) => ({ id }),
    (data) => ({ data }),
  ],
])('%s shows all its pages, and a row that has moved to the next page only once', async (...list) => {
  const [address, screen, path, row, rowOf, answerOf = (rows) => ({ list: rows })] = list
  // Whatever switch a screen asks about is on, so none of these lists is held back by one that is
  // off.
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // The chosen store has a row of its own.
  chosenStore.remove()
  // Stays 0 until the screen has sent its first request for the list.
  let size = 0
  const { page } = openScreen(screen, address, {
    'notes/group': [],
    // Fields arrive as text, hence the conversion of the size and the comparison with '1'.
    [path]: (fields) => {
      size = Number(fields.page_size)
      // With a page size of 10, page 1 holds the numbers 1 to 10 and a later page holds 10 and 11,
      // so number 10 is sent twice.
      const first = fields.page === '1' ? 1 : size
      const count = fields.page === '1' ? size : 2
      return answerOf(Array.from({ length: count }, (_, index) => rowOf(first + index)))
    },
  })
  // With a size of 10, 11 different rows give 1. A repeated row would give 2, and a missing second
  // page 0. While size is 0 the expression is 0 as well, so the poll goes on.
  await expect.poll(() => size && page.querySelectorAll(row).length - size).toBe(1)
})
