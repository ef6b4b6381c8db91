/*
 * Checks that screens load afresh instead of keeping old data. The first table opens a screen on
 * one set of answers, exchanges them for another, lets the user come back and waits for the new
 * value in the page. The second taps a tab that is already chosen and expects the same request to
 * be sent once more. Both tests work through the answers object given to openScreen and through
 * what the page shows or has sent, so no row looks inside a component.
 */
import type { Component } from 'vue'
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Pool from '../highseasPage/highseasMain/highseasMain.vue'
import Reservations from '../highseasPage/myUserReservationInfo/myUserReservationInfo.vue'
import Customer from '../highseasPage/userReservation/userReservation.vue'
import CustomerOrders from '../tosubcontract/customerorder/list/list.vue'
import Business from './business/business.vue'
import Team from './businessList/businessList.vue'
import Cart from './businessList/cart.vue'
import ItemTasks from './businessMyTask/itemTask.vue'
import Tasks from './businessMyTask/businessMyTask.vue'
import Task from './businessMyTask/q_businessMyTaskDetails.vue'
import AllTasks from './businessMyTask/q_businessMyTask.vue'
import Statements from './cashOut/cashMoney.vue'
import Payouts from './cashOut/list.vue'
import AllStatements from './cashOut/statistics.vue'
import Reward from './cashOut/reward.vue'
import Activity from './mydata/mydata.vue'
import SalesmanOrders from './order/order.vue'
import AgencyOrders from './order/q_order.vue'
import Audit from './qualificationAudit/qualificationAudit.vue'
import Totals from './statistics/statistics.vue'

/**
 * Used by the rows for one salesman's own figures and tasks. The row for all salesmen answers with
 * account_type 1 instead, and its figures then come from getNationalAgencyInfo.
 */
const salesman = { account_type: 0, salesman_id: 15, level: 3 }
/**
 * Limits for the two rows that answer Withdrawal/info; neither row checks these numbers, only the
 * money beside them.
 */
const config = { min: 10, max: 20_000, rate: 1 }

// A row holds a name, the view, its address, a function that builds the answers around a value,
// and one that builds the text expected for it. Both functions get '31.50' first and '7.20' later.
// Where a whole number is needed they use parseInt, so the order numbers go from '全部 31 待结算 3' to
// '全部 7 待结算 3'. A new row has to keep the two values distinct after such a conversion, or the
// second check would pass on old data. Addresses that start with '../' lead out of
// subcontractingPages.
test.each<[string, Component, string, (value: string) => Record<string, object>, (value: string) => string]>([
  [
    'statements to choose from',
    Statements,
    'cashOut/cashMoney',
    (money) => ({ 'Withdrawal/info': { config }, 'SalesmanWithdrawal/statistics': [{ id: 1, money }] }),
    (money) => `￥${money} 待提现`,
  ],
  [
    'limits of a payout',
    Reward,
    'cashOut/reward',
    (withdrawal_money) => ({ 'Withdrawal/info': { withdrawal_money, config } }),
    (left) => `可提现奖励金额：¥${left}`,
  ],
  [
    'payouts',
    Payouts,
    'cashOut/list',
    (money) => ({ withdrawalList: { data: [{ money, status: 1 }] } }),
    (money) => `-￥${money}`,
  ],
  [
    'figures of a salesman',
    Business,
    'business/business',
    (sum) => ({ 'Salesman/info': { ...salesman, today_order_money: sum, can_withdraw: sum } }),
    (sum) => `可提现（元） ${sum}`,
  ],
  [
    'figures of all salesmen',
    Business,
    'business/business',
    (sum) => ({ 'Salesman/info': { account_type: 1 }, getNationalAgencyInfo: { today_order_money: sum } }),
    (sum) => `${sum} 今日销售额`,
  ],
  [
    'progress of tasks',
    Tasks,
    'businessMyTask/businessMyTask',
    (sum) => ({
      'Salesman/info': salesman,
      salesmanCentre: {
        month_sales: { task_id: 1, type_name: '月销售总额任务', fulfil_num: sum, value: '900' },
      },
    }),
    (sum) => `月销售总额任务 ¥${sum}/¥900`,
  ],
  [
    'tasks of all salesmen',
    AllTasks,
    'businessMyTask/q_businessMyTask',
    (reward_amount) => ({ getSalesmanTask: { data: [{ task_id: 1, reward_amount }] } }),
    (reward) => `完成奖励：¥${reward}`,
  ],
  [
    'salesmen of a task',
    Task,
    'businessMyTask/q_businessMyTaskDetails?task_id=1',
    (fulfil_num) => ({ getSalesmanTaskDetail: { salesman: [{ fulfil_num }] } }),
    (sum) => `完成量：${sum}`,
  ],
  [
    'activity of customers',
    Activity,
    'mydata/mydata',
    (sales_num) => ({ myData: { sales_num } }),
    (sum) => `销售额${sum}`,
  ],
  [
    'sales of a salesman',
    SalesmanOrders,
    'order/order',
    (sum) => ({
      'SalesmanOrder/page': { sum_money: sum, total_count: sum, data: [{ order_no: 'D1', pay_money: sum }] },
    }),
    (sum) => `有效订单数：${sum}`,
  ],
  [
    'numbers of sales orders',
    SalesmanOrders,
    'order/order',
    (sum) => ({ getsalesmanOrderCount: [parseInt(sum), 3] }),
    (sum) => `全部 ${parseInt(sum)} 待结算 3`,
  ],
  [
    'numbers of all sales orders',
    AgencyOrders,
    'order/q_order',
    (sum) => ({ getOrderCount: [parseInt(sum), 3] }),
    (sum) => `全部 ${parseInt(sum)} 待结算 3`,
  ],
  [
    'totals of salesmen',
    Totals,
    'statistics/statistics?type=reward',
    (total_money) => ({
      getSalesmanRewardCount: { total_reward: total_money, data: [{ salesman_id: 1, total_money }] },
    }),
    (sum) => `奖励：${sum}`,
  ],
  [
    'certificates to decide on',
    Audit,
    'qualificationAudit/qualificationAudit',
    (card_no) => ({ qualificationAudit: [{ id: 1, name: '许可证', card_no }] }),
    (number) => `证件编号：${number}`,
  ],
  [
    'reservations',
    Reservations,
    '../highseasPage/myUserReservationInfo/myUserReservationInfo',
    (order_num) => ({ memberAppointmentList: [{ username: 'kh123', order_num: parseInt(order_num) }] }),
    (sum) => `下单数：${parseInt(sum)}`,
  ],
  [
    'reservations of a customer',
    Customer,
    '../highseasPage/userReservation/userReservation?member_id=23',
    (sum) => ({ getMemberAppointmentDetail: { appointment_num: parseInt(sum), appointment_info: [] } }),
    (sum) => `预约记录${parseInt(sum)}次`,
  ],
  // When a list loads again, its rows aren't drawn anew. So each part of a row has to follow the new data.
  [
    'commission of an order',
    SalesmanOrders,
    'order/order',
    (three_commission) => ({ 'SalesmanOrder/page': { data: [{ order_no: 'D1', three_commission }] } }),
    (sum) => `合计 ¥${sum} 商品总价`,
  ],
  [
    'commission of an order among all',
    AgencyOrders,
    'order/q_order',
    (sum) => ({
      getNationalAgencyPage: { data: [{ order_no: 'D1', total_three_commission: parseFloat(sum) }] },
    }),
    (sum) => `暂无业务员 合计佣金 ¥${sum} 商品总价`,
  ],
  [
    'days of a certificate to decide on',
    Audit,
    'qualificationAudit/qualificationAudit',
    (day) => ({
      qualificationAudit: [
        { id: 1, expiration_start_date: '2026-01-01', expiration_end_date: `2028.${day}` },
      ],
    }),
    (day) => `有效期至：2026-01-01 - 2028.${day}`,
  ],
  [
    'prices in a customer’s cart',
    Cart,
    'businessList/cart?member_id=104',
    (price) => ({
      'cart/goodslists': {
        code: 0,
        data: [{ cart_id: 1, goods_state: 1, stock: 50, num: 2, price, discount_price: price }],
        bundling: [],
      },
    }),
    (price) => `￥${price} 厂家`,
  ],
  [
    'salesmen who have reserved customers',
    Pool,
    '../highseasPage/highseasMain/highseasMain?type=all',
    (salesman_name) => ({
      getPublicMemberList: { list: [{ member_id: 1, appointment_status: '已预约', salesman_name }] },
    }),
    (name) => `预约业务员 ${name} 经营范围`,
  ],
  [
    'sums of customers’ orders',
    CustomerOrders,
    '../tosubcontract/customerorder/list/list',
    (pay_money) => ({ getAgentOrderList: { list: [{ order_id: 1, pay_money }] } }),
    (sum) => `实付款：￥${sum}`,
  ],
  [
    'orders of a salesman’s customers',
    Team,
    'businessList/businessList?level=3',
    (total_order_money) => ({ myTeamList: { total: 1, data: [{ member_id: 1, total_order_money }] } }),
    (sum) => `下单总额：¥${sum}`,
  ],
])('a user who comes back sees the present %s', async (_, view, address, answer, text) => {
  // This object stays the same for the whole test and only its entries change, because the screen
  // was opened with it.
  const answers = answer('31.50')
  const screen = openScreen(view, `/subcontractingPages/${address}`, answers)
  // Wait for the first value before exchanging the answers. Otherwise the first load might already
  // get '7.20', and the test would pass without any second load.
  await screen.shows(text('31.50'))
  // Both calls of answer build the same top-level keys, so each old entry is replaced as a whole.
  // Assigning a new object to a variable would not reach the one that openScreen was given.
  Object.assign(answers, answer('7.20'))
  // Nothing on the page is tapped here: coming back must be enough to make the screen ask again.
  screen.comeBack()
  // Neither value occurs within the other, nor does 31 within 7, so rows left over from the first
  // load can't satisfy this.
  await screen.shows(text('7.20'))
})

// Each row names the tab that is chosen when the screen opens, so the tap changes no filter. A
// screen that reacts only to a change of tab would send nothing and fail.
test.each<[string, Component, string, string]>([
  ['全部', Payouts, 'cashOut/list', 'withdrawalList'],
  ['全部', AllStatements, 'cashOut/statistics', 'SalesmanWithdrawal/statistics'],
  ['单品销售额', ItemTasks, 'businessMyTask/itemTask', 'salesmanTaskGoodsList'],
])('a tap on the chosen tab %s loads its list again', async (tab, view, address, path) => {
  // The statistics request is answered with a bare array, the other two with a list nested under
  // data. Both are empty, since only the requests count here.
  const answers: Record<string, object> = {
    [path]: { code: 0, data: path.includes('statistics') ? [] : { data: [] } },
  }
  const screen = openScreen(view, `/subcontractingPages/${address}`, answers)
  // Turns each set of sent fields into a string, so that two requests can be compared as a whole
  // with toBe.
  const asked = () => screen.sentTo(path).map((fields) => JSON.stringify(fields))
  // The load on opening has to be counted before the tap; otherwise it could be taken for the one
  // that the tap causes.
  await expect.poll(() => asked().length).toBe(1)
  await screen.tap(tab)
  // Exactly one more request is expected, so a tap that loads the list twice doesn't settle at 2.
  await expect.poll(() => asked().length).toBe(2)
  // The repeated request must carry the same fields as the first. A list that asked for a later
  // page or another kind would differ here.
  expect(asked()[1]).toBe(asked()[0])
})
