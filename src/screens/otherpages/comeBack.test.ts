/*
 * Checks that screens about money, levels and members don't keep old values when the user returns
 * to them. Each row names an address, its screen, a text with a $ in it, and a function that
 * builds the shop's answers around a given value. The one test body opens the screen with 12.50,
 * waits for the text, changes the answers to 30.00, comes back and waits for the text again. A
 * screen that loads its data only when it is first opened fails at the last step.
 */
import type { Component } from 'vue'
import { test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import CommissionLedger from './fenxiao/bill/parts/CommissionLedger.vue'
import Follow from './fenxiao/follow/follow.vue'
import Level from './fenxiao/level/level.vue'
import FenxiaoOrders from './fenxiao/order/order.vue'
import FenxiaoOrder from './fenxiao/order_detail/order_detail.vue'
import Team from './fenxiao/team/team.vue'
import CommissionPayout from './fenxiao/withdraw_apply/parts/CommissionPayout.vue'
import CommissionPayouts from './fenxiao/withdraw_list/parts/CommissionPayouts.vue'
import Accounts from './member/account/account.vue'
import ApplyWithdrawal from './member/apply_withdrawal/apply_withdrawal.vue'
import Balance from './member/balance/balance.vue'
import Card from './member/card/card.vue'
import CardShop from './member/card_buy/parts/CardShop.vue'
import InviteFriends from './member/invite_friends/parts/InviteFriends.vue'
import Withdrawal from './member/withdrawal_detail/withdrawal_detail.vue'
import Withdrawals from './member/withdrawal/withdrawal.vue'
import Recharge from './recharge/list/list.vue'

/** The shop's answers with this amount or name, which takes the place of the $ in the text. */
type AnswersOf = (amount: string) => Record<string, object>

/**
 * Shared by the rows that need a distributor. Where it is the whole answer, that answer stays the
 * same on both visits, and the changed value has to come from another request.
 */
const distributor = { fenxiao_id: 1, member_id: 7 }
/**
 * Wraps a single row as a page of a list, for the screens that show their value inside a list.
 */
const listOf = (row: object) => ({ list: [row] })

// A screen has two rows when it shows two values that could go stale separately. The level screen
// takes the order total from `fenxiao/detail` but the rate from `fenxiao/level`, so repeating just
// one of these requests would satisfy just one row. The $ marks the place of the value and isn't a
// currency: `￥$` becomes `￥12.50`. For names the value is part of the name, as in `药店12.50`.
test.each<[address: string, screen: Component, text: string, answersOf: AnswersOf]>([
  ['fenxiao/bill/bill', CommissionLedger, '+$', (money) => ({ 'account/page': listOf({ id: 1, money }) })],
  [
    'fenxiao/follow/follow',
    Follow,
    '赚￥$',
    (money) => ({ 'goodscollect/page': listOf({ sku_id: 31, commission_money: money }) }),
  ],
  [
    'fenxiao/level/level',
    Level,
    '自购订单总额 $/ 900.00',
    (order_money) => ({
      'fenxiao/detail': {
        ...distributor,
        order_money,
        condition: { last_level: { level_name: '金牌', order_money: '900.00' } },
      },
    }),
  ],
  [
    'fenxiao/level/level',
    Level,
    '一级佣金$%',
    (one_rate) => ({
      'fenxiao/detail': distributor,
      'config/basics': { level: 1 },
      'fenxiao/level': { level_id: 8, one_rate },
    }),
  ],
  [
    'fenxiao/order/order',
    FenxiaoOrders,
    '合计：￥$',
    (count_money) => ({ newPage: listOf({ order_id: 1, count_money }) }),
  ],
  [
    'fenxiao/order_detail/order_detail?id=31',
    FenxiaoOrder,
    '返佣金额：￥$',
    (commission) => ({ 'order/info': { order_no: 'DD7', commission } }),
  ],
  [
    'fenxiao/team/team',
    Team,
    '药店$',
    (name) => ({ 'fenxiao/team': listOf({ member_id: 8, nickname: `药店${name}` }) }),
  ],
  [
    'fenxiao/withdraw_apply/withdraw_apply',
    CommissionPayout,
    '可提现佣金：￥$',
    (money) => ({ 'fenxiao/detail': { ...distributor, avaliable_withdraw_money: money } }),
  ],
  [
    'fenxiao/withdraw_apply/withdraw_apply',
    CommissionPayout,
    '最小提现金额为￥$',
    (withdraw) => ({ 'fenxiao/detail': distributor, 'config/withdraw': { withdraw } }),
  ],
  [
    'fenxiao/withdraw_list/withdraw_list',
    CommissionPayouts,
    '实际到账金额：$',
    (real_money) => ({ 'withdraw/page': listOf({ status: 2, real_money }) }),
  ],
  [
    'member/account/account',
    Accounts,
    '提现账号：$',
    (bank_account) => ({
      'bankaccount/page': listOf({ id: 5, withdraw_type: 'alipay', bank_account }),
    }),
  ],
  [
    'member/apply_withdrawal/apply_withdrawal',
    ApplyWithdrawal,
    '可提现余额￥$',
    (balance_money) => ({
      'memberwithdraw/info': { config: { is_use: 1 }, member_info: { balance_money } },
    }),
  ],
  [
    'member/apply_withdrawal/apply_withdrawal',
    ApplyWithdrawal,
    '最低提现金额￥$',
    (min) => ({ 'memberwithdraw/info': { config: { is_use: 1, min } } }),
  ],
  [
    'member/balance/balance',
    Balance,
    '账户余额（元）$',
    (balance_money) => ({ 'memberaccount/info': { balance_money } }),
  ],
  [
    'member/card/card',
    Card,
    '$采购卡',
    (name) => ({
      'member/info': {
        member_id: 7,
        member_level_type: 1,
        member_level_info: { level_id: 1, level_name: `${name}采购卡` },
      },
    }),
  ],
  [
    'member/card_buy/card_buy',
    CardShop,
    '立即开通￥$/月',
    (month) => ({
      'member/info': { member_id: 7 },
      'membercard/lists': [{ level_id: 1, level_name: '白银卡', charge_rule: { month } }],
    }),
  ],
  [
    'member/invite_friends/invite_friends',
    InviteFriends,
    '可得$元红包奖励',
    (balance) => ({ 'memberrecommend/info': { type: 'balance', balance } }),
  ],
  [
    'member/withdrawal_detail/withdrawal_detail?id=1',
    Withdrawal,
    '到账金额：￥$',
    (money) => ({ 'memberwithdraw/detail': { id: 1, money } }),
  ],
  [
    'member/withdrawal/withdrawal',
    Withdrawals,
    '￥$',
    (apply_money) => ({ 'memberwithdraw/page': listOf({ id: 1, apply_money }) }),
  ],
  [
    'recharge/list/list',
    Recharge,
    '售价$元',
    (buy_price) => ({ 'memberrecharge/page': listOf({ recharge_id: 31, face_value: '500.00', buy_price }) }),
  ],
])('%s shows the latest value of $2 when the user comes back', async (address, screen, text, answersOf) => {
  // Whatever `isOn` is asked, it says yes, so the rows don't have to prepare anything for it.
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const answers = answersOf('12.50')
  const { shows, comeBack } = openScreen(screen, `/otherpages/${address}`, answers)
  // The old value has to be seen before the answers change. Otherwise a slow first request could
  // already bring 30.00, and the row would pass without any refresh.
  await shows(text.replace('$', '12.50'))
  // Changes the object that `openScreen` was given; a new object in its place would not reach the
  // screen. Both calls of `answersOf` return the same keys, so no answer with the old value is
  // left behind.
  Object.assign(answers, answersOf('30.00'))
  comeBack()
  await shows(text.replace('$', '30.00'))
})
