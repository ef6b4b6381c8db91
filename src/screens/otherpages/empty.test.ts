/*
 * Gives each of seven lists an answer without entries and waits for the words that take the place
 * of the rows. Each case names the screen, the request to answer, the answer itself and the text,
 * so a new list needs just one more line.
 */
import type { Component } from 'vue'
import { test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import CommissionLedger from './fenxiao/bill/parts/CommissionLedger.vue'
import FenxiaoGoods from './fenxiao/goods_list/goods_list.vue'
import Accounts from './member/account/account.vue'
import CardShop from './member/card_buy/parts/CardShop.vue'
import InvitedFriends from './member/invite_friends/parts/InvitedFriends.vue'
import Withdrawals from './member/withdrawal/withdrawal.vue'
import Recharges from './recharge/order_list/order_list.vue'

// The cards are answered with a bare array, the others with an object that holds the list. The
// accounts also have to offer 新增账户 right after the message.
test.each<[string, Component, string, object, string]>([
  ['commission', CommissionLedger, 'account/page', { list: [] }, '暂无账单信息'],
  ['distribution goods', FenxiaoGoods, 'goods/page', { list: [] }, '暂无分销商品'],
  ['accounts for payouts', Accounts, 'bankaccount/page', { list: [] }, '暂无账号信息 新增账户'],
  ['cards', CardShop, 'membercard/lists', [], '暂无可开客户卡'],
  ['invited friends', InvitedFriends, 'memberrecommend/lists', { list: [] }, '您还没有邀请到新朋友哦'],
  ['withdrawals', Withdrawals, 'withdraw/page', { list: [] }, '暂无提现记录'],
  ['recharges', Recharges, 'order/page', { list: [] }, '暂无充值记录'],
])('an empty list of %s says so', async (_, screen, path, answer, text) => {
  // The address is the same for all cases, because the component that is passed in decides what is
  // rendered.
  const { shows } = openScreen(screen, '/otherpages/empty', {
    'member/info': { member_id: 7 },
    [path]: answer,
  })
  await shows(text)
})
