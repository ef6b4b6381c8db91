/*
 * Takes eight lists of a customer's own things through the same story: a row is shown in its first
 * state, the shop's answer changes while the screen is away, and the row has to show the new state
 * on return. Each table entry brings a screen, a starting row, the text it gives, the fields that
 * change and the text after that. The test body merges these fields itself, so an entry names only
 * what differs.
 */
import { test, vi } from 'vitest'
import type { Component } from 'vue'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import OpenedBoxes from '../otherpages/blindBox/my_box/parts/OpenedBoxes.vue'
import Prizes from '../otherpages/game/record/record.vue'
import PacketGroups from '../otherpages/hongbao/my_hongbao/parts/PacketGroups.vue'
import Bargains from './bargain/my_bargain/my_bargain.vue'
import Groups from './pintuan/my_spell/my_spell.vue'
import Exchanges from './point/order_list/order_list.vue'
import Presales from './presale/order_list/order_list.vue'
import Rebates from './rebate/rebate/my_rebate.vue'

/**
 * In seconds, two and a half hours ahead, so the countdowns are still running when the second text
 * is checked.
 */
const end_time = Date.now() / 1000 + 9000

// The group entries count places: 5 wanted and 2 joined leave 3, and after the change to 4 joined
// only 1 is left.
test.each<[string, Component, object, string, object, string]>([
  [
    'bargains',
    Bargains,
    { order_id: 0, sku_name: '护腰带', curr_price: '48.00', end_time },
    '继续砍价',
    { status: 1, curr_price: '29.90' },
    '已砍至29.90元',
  ],
  [
    'group purchases',
    Groups,
    { pintuan_num: 5, pintuan_count: 2, pintuan_status: 2, group_end_time: end_time },
    '还剩3人',
    { pintuan_count: 4 },
    '还剩1人',
  ],
  [
    'group rebates',
    Rebates,
    { pintuan_num: 5, pintuan_count: 2, pintuan_status: 2, group_end_time: end_time },
    '还剩3人',
    { pintuan_count: 4 },
    '还剩1人',
  ],
  [
    'presales',
    Presales,
    { order_status: 1, order_status_name: '待付尾款', final_money: '9.00' },
    '待付尾款：￥9.00',
    { order_status: 2, order_status_name: '已完成', order_money: '29.00' },
    '合计：￥29.00',
  ],
  [
    'exchanges',
    Exchanges,
    { order_no: 'JF1', order_status: 0, type: 1 },
    'JF1 待支付',
    { order_status: -1 },
    'JF1 已关闭',
  ],
  [
    'red packets',
    PacketGroups,
    { g_status: 0, group_member_list: [{}] },
    '组队中',
    { g_status: 1 },
    '组队成功',
  ],
  ['blind boxes', OpenedBoxes, { buy_num: 1 }, '已拆1次', { buy_num: 2 }, '已拆2次'],
  ['prizes', Prizes, { award_name: '三等奖' }, '三等奖', { award_name: '一等奖' }, '一等奖'],
])('a customer who comes back to their own %s sees what has become of them', async (_, screen, ...steps) => {
  // Answers true to whatever is asked, so the outcome doesn't depend on the settings of a shop.
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const [row, before, change, after] = steps
  // The two ids come before the row, so an entry can replace them, as the bargain does with
  // order_id 0.
  const page: { list: object[] } = { list: [{ id: 1, order_id: 1, ...row }] }
  // One object stands behind all five paths, so a single new list below reaches whichever path the
  // screen asks.
  const { shows, comeBack } = openScreen(screen, '/promotionpages/own/list', {
    'order/page': page,
    'bargain/launchPage': page,
    'hongbao/launchPage': page,
    'Blindbox/myBlindbox': page,
    'game/recordPage': page,
  })
  await shows(before)
  // Has to happen before comeBack, because the return is what makes the screen ask again. The
  // change is spread last and wins: a bargain at 48.00 becomes 29.90 and keeps its end_time.
  page.list = [{ id: 1, order_id: 1, ...row, ...change }]
  comeBack()
  await shows(after)
})
