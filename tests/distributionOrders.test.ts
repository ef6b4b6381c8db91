/*
 * Follows a distributor through orders, team, level and sales, and compares the screens with what
 * the shop's own calculations give for the same state. Sums are in cents and times in seconds
 * there, so `yuan` and `dateText` turn them into the text on the screen. Requests are recorded
 * before the screen that sends them opens, and their latest entry shows which filter or tab was
 * applied. Changes to the settings or members likewise come before the screen that should show
 * them. The lists load in pages, so their tests scroll until enough has arrived.
 */
import { expect, test } from 'vitest'
import {
  achievementsOf,
  lineCommission,
  orderCommission,
  ordersOf,
  rateFor,
} from '../shop/distribution/commissions.ts'
import { attributesOf, descriptionOf } from '../shop/goods/description.ts'
import { lineRecord } from '../shop/orders/record.ts'
import { teamOf } from '../shop/distribution/team.ts'
import { settlementOf } from '../shop/staff/sales.ts'
import { read, useApp } from './support/app.ts'

const app = useApp()
const { button, openAs, reads, told } = app
const fenxiao = '/otherpages/fenxiao'

/**
 * The match has to be exact, because "下级分销商" is also part of "下下级分销商" and would find both tabs.
 */
const tab = (name: string) => app.page.getByRole('tab', { name, exact: true })
const arrived = (path: string) => app.page.waitForURL((url) => url.pathname === path)
/**
 * For example, 1607 becomes "16.07".
 */
const yuan = (cents: number) => (cents / 100).toFixed(2)
/** As in 2024-03-05. */
const dateText = (seconds = 0) => new Date(seconds * 1000).toLocaleDateString('sv')

test('a distributor follows the orders that bring commission, and sees how much each of them brings', async () => {
  const { page, shop } = app
  const asked = app.sentTo('/fenxiao/api/order/newPage')
  await openAs('kangning', `${fenxiao}/index/index`)
  await page.getByRole('button', { name: '进行中' }).tap()
  // Waits for the list, since the two counts compared below would also agree on an empty page.
  await page.getByText('待付款').first().waitFor()
  await expect.poll(() => tab('待结算').getAttribute('aria-selected')).toBe('true')
  expect(asked[0]).toMatchObject({ is_settlement: '1' })
  // Only orders that were sent are received by themselves.
  const sent = page.getByRole('button', { name: '查看物流', disabled: false })
  const countdowns = page.getByText('订单自动收货倒计时：')
  // Both numbers are read anew on each attempt, as the list may still be growing. A difference of
  // 0 means as many countdowns as buttons for tracking that can be tapped.
  await expect.poll(async () => (await countdowns.count()) - (await sent.count())).toBe(0)

  await button('筛选').tap()
  await page.getByPlaceholder('请输入客户名称/电话').fill('济仁')
  await button('已发货').tap()
  await button('确定').tap()
  await page.getByText('订单自动收货倒计时：05天').waitFor()
  // The same choice as in the filter above, the shipped order of this customer, so the state and
  // the screen speak of one order.
  const order = shop.state.orders
    .of(app.memberOf('jiren').member_id)
    .find(({ status }) => status === 'shipped')
  const distributor = shop.state.distribution.of(app.memberOf('kangning'))
  if (!order || !distributor) throw new Error('nothing sent')
  const commission = yuan(orderCommission(shop.state, order, distributor))
  // Adds up in cents and converts once, so no fractions gather errors.
  const paid = yuan(order.lines.reduce((sum, line) => sum + line.paid, 0))
  await reads('买家： 济仁诊所 复制 电话： 13800000104 复制 销售员： 康宁大药房')
  await reads(`一级合计佣金： ￥${commission} 合计：￥${paid} 订单号： ${order.order_no} 复制 待结算`)
  const [line] = order.lines
  if (!line) throw new Error('nothing ordered')
  // The rate depends on the order and the distributor, while the sum is that of this line alone.
  // The whole order's commission was calculated above.
  const earns = `￥${yuan(lineCommission(line, rateFor(shop.state, order, distributor)))}`
  const { attr_factory, attr_specs } = attributesOf(line.sku)
  const name = descriptionOf(line.sku).sku_name
  await reads(`${name} 生产厂家：${attr_factory} 规格：${attr_specs} 一级-康宁大药房-${earns}`)
  await reads(`状态：已发货 ￥${yuan(line.paid)} ×${line.num}`)
  // The rest of the countdown changes while the test runs, so any text may stand there.
  await reads(/订单自动收货倒计时：.* 已发货 查看物流/)
  const picture = page.locator(`img[src*="${line.sku.goods.name}_"]`)
  await picture.first().waitFor()
  await button('查看物流').tap()
  await page.getByText('示例快递').waitFor()
  await page.goBack()

  await page.getByRole('button', { name }).tap()
  // This screen is about one line of the order: it gives the price of a piece here, and the line's
  // total and commission below. The list shows the line's total beside the goods instead.
  await reads(`共${line.num}件商品 待结算 ${name} ￥${lineRecord(line).price} ×${line.num}`)
  await picture.waitFor()
  await reads(
    `合计： ￥${yuan(line.paid)} 返佣详情 订单编号： ${order.order_no} 分佣层级： 1级 返佣金额： ${earns}`,
  )
  await page.goBack()

  // Only the dates stay after "重置".
  await button('筛选').tap()
  await page.getByPlaceholder('请输入业务员姓名').fill('康宁')
  await page.getByPlaceholder('请输入订单号').fill('DD1')
  await button('已完成').tap()
  // Each of the filter's dialogs has its own "确定", so a button is looked for within the dialog of
  // the exact name.
  const wheels = (name: string) => page.getByRole('dialog', { name, exact: true })
  await page.getByRole('button', { name: '开始时间' }).tap()
  // The year before.
  await wheels('开始时间').locator('li:has(+ .van-picker-column__item--selected)').first().tap()
  // The wheels tell the chosen date in words of their own. It is read before the dialog closes,
  // and the request must carry the same text.
  const pay_time = await wheels('开始时间').getByRole('status').textContent()
  await wheels('开始时间').getByRole('button', { name: '确定' }).tap()
  await page.getByRole('button', { name: '结束时间' }).tap()
  await wheels('结束时间').getByRole('button', { name: '确定' }).tap()
  const apply = page.getByRole('dialog', { name: '筛选条件' }).getByRole('button', { name: '确定' })
  await apply.tap()
  // The wheel for the end wasn't turned, so confirming it gives the current day. `Date.now` counts
  // milliseconds, hence the division.
  const today = dateText(Date.now() / 1000)
  const days = { is_settlement: '1', pay_time, end_time: today }
  // The customer's name was typed at the first use of the filter and is still there, so it is
  // expected along with the new entries.
  const typed = { salesman: '康宁', customername: '济仁', order_no: 'DD1', order_status: '10' }
  await expect.poll(() => asked.at(-1)).toMatchObject({ ...days, ...typed })
  await button('筛选').tap()
  await button('重置').tap()
  await apply.tap()
  // After the reset the fields are sent empty, not left out. The days and the tab are expected
  // unchanged.
  const empty = { salesman: '', customername: '', order_no: '', order_status: '' }
  await expect.poll(() => asked.at(-1)).toMatchObject({ ...days, ...empty })
  for (const [name, order_status] of [
    ['待支付', '0'],
    ['待发货', '1'],
  ] as const) {
    await button('筛选').tap()
    await button(name).tap()
    await apply.tap()
    await expect.poll(() => asked.at(-1)).toMatchObject({ order_status })
  }

  // Opened by its plain address, the list starts with all orders, as 0. From the centre's figure
  // it started with 1, those not yet settled.
  await page.goto(`${fenxiao}/order/order`)
  await expect.poll(() => asked.at(-1)).toMatchObject({ is_settlement: '0' })
  /** The first orders, which are more than a page. */
  const firstOrders = async () => {
    await page.getByText('订单号：').last().scrollIntoViewIfNeeded()
    // While no number is on show, this gives undefined, so polling goes on.
    return (await read(page.locator('body'))).match(/DD\d+/g)?.slice(0, 10)
  }
  for (const [settlement, state] of [
    [2, '已结算'],
    [3, '已退款'],
  ] as const) {
    // The order of the list counts too: `toEqual` compares the first ten numbers one by one with
    // those of the shop.
    const numbers = ordersOf(shop.state, distributor)
      .filter((each) => settlementOf(each) === settlement)
      .map(({ order_no }) => order_no)
    await tab(state).tap()
    // Waits for the first order of the new tab, so that the numbers read next don't come from the
    // tab before.
    await reads(`订单号： ${numbers[0]} 复制 ${state}`)
    await expect.poll(firstOrders).toEqual(numbers.slice(0, 10))
  }

  // The orders of others stay closed.
  await page.goto(`${fenxiao}/order_detail/order_detail?id=1`)
  await told('未获取到订单信息！')
  await arrived(`${fenxiao}/order/order`)
})

test('a distributor gets through the team to the orders of its customers, but not to those of others', async () => {
  const { page, shop } = app
  // The wait starts before the screen opens, and the raw answer is examined below. A name that the
  // screen merely hides would still have reached the phone.
  const answer = page.waitForResponse(/order\/newPage/)
  await openAs('jiren', `${fenxiao}/order/order`)
  await page.getByText('二级合计佣金').first().waitFor()
  expect(await (await answer).text()).not.toContain('康宁大药房')
  await page.goto(`${fenxiao}/relation/relation?member_id=106`)
  await page.getByText('您没有查看权限').waitFor()

  // More than the first page.
  const strangers = shop.state.members.filter(
    ({ role, source_member }) => role === 'customer' && !source_member,
  )
  // 101 is this distributor's own member id, so these six customers join the team. It has to
  // happen before the team's screen asks for its list.
  for (const stranger of strangers.slice(-6)) stranger.source_member = 101
  await openAs('kangning', `${fenxiao}/team/team`)
  // Takes only the rows on show, as rows of another tab would spoil the count.
  const rows = page.locator('.customer-row:visible')
  const count = async () => {
    await rows.last().scrollIntoViewIfNeeded()
    return rows.count()
  }
  await expect.poll(count).toBe(teamOf(shop.state, app.memberOf('kangning')).length)
  // The row of a distributor shows since when they have been one, that of a customer when they
  // registered. If the record is missing, `dateText` starts from 0, and its date from 1970 won't
  // be found.
  const since = dateText(shop.state.distribution.of(app.memberOf('kh107'))?.since)
  await reads(`安康推广 铜牌 浙江省-杭州市-拱墅区 ${since}`)
  const customer = shop.state.members.find(({ nickname }) => nickname === '仁和堂药店')
  await reads(`仁和堂药店 浙江省-杭州市-西湖区 ${dateText(customer?.reg_time)}`)
  await button('仁和堂药店').tap()
  await page.waitForURL(`**${fenxiao}/relation/relation?member_id=${customer?.member_id}`)
  await page.goBack()
  await expect
    .poll(() => page.getByRole('tab').allInnerTexts())
    .toEqual(['推荐客户', '下级分销商', '下下级分销商'])
  await tab('下下级分销商').tap()
  await button('惠民诊所').waitFor()
  await tab('下级分销商').tap()
  await expect.poll(() => page.getByText('仁和堂药店').count()).toBe(0)
  // For a distributor of the team, the shop's settings decide how many levels have a tab.
  const { settings } = shop.state.distribution
  settings.level = 2
  await button('济仁诊所').tap()
  await arrived(`${fenxiao}/municipal/municipal`)
  await expect.poll(() => page.getByRole('tab').allInnerTexts()).toEqual(['推荐客户', '下级分销商'])
  // Back to three levels before going further down, where the orders bring commission of the third
  // level.
  settings.level = 3
  // Further down, the customers' tab leads to the orders of distributors, too.
  await button('惠民诊所').tap()
  await arrived(`${fenxiao}/relation/relation`)
  await page.goBack()
  const teams = app.sentTo('/fenxiao/api/fenxiao/subTeam')
  await tab('下级分销商').tap()
  // The level is counted from the member whose team is open, not from the user.
  await expect.poll(() => teams.at(-1)).toMatchObject({ member_id: '104', level: '1' })
  const orders = app.sentTo('/fenxiao/api/order/newMemberPage')
  await button('惠民诊所').tap()
  // The empty notice has to be gone first: reading and tapping the customer below need exactly one
  // row on show.
  await page.getByText('暂无一级分销商').waitFor({ state: 'hidden' })
  const customers = page.locator('.customer-row .card-target:visible')
  // Read before the tap, because the row is gone once the orders open.
  const name = await customers.innerText()
  await customers.tap()
  await arrived(`${fenxiao}/relation/relation`)
  await page.getByText('三级合计佣金').first().waitFor()
  const buyers = page.locator('dl', { hasText: '买家：' })
  expect(orders.at(-1)).toMatchObject({ is_settlement: '0' })
  // Looks for buyers other than this customer. Orders are already on show by now, so finding none
  // isn't due to an empty list.
  await expect.poll(() => buyers.filter({ hasNotText: name }).count()).toBe(0)
  await page.goBack()
  await tab('下级分销商').tap()
  await page.getByText('暂无一级分销商').waitFor()
})

test('a distributor gets from the centre to the records, the level and the next payout', async () => {
  const { page, shop } = app
  const { settings } = shop.state.distribution
  // Not today.
  const day = (new Date().getDate() % 28) + 1
  // The period is a single day between 1 and 28, which exists in every month and never is the
  // current one. On the 5th it is the 6th, on the 28th the 1st, and on the 31st the 4th.
  Object.assign(settings, { level: 2, fenxiao_start: day, fenxiao_end: day })
  // The operator's own words for the programme.
  const words = {
    concept: '推广',
    fenxiao_name: '推广员',
    withdraw: '取现',
    my_team: '我的伙伴',
    account: '奖金',
  }
  // The screens take these words in place of their usual ones, so the centre's title becomes
  // "推广中心", and "提现明细" becomes "取现明细".
  Object.assign(shop.state.fenxiaoWords, words)
  // If the shop is busy at first, they come with the next screen.
  shop.state.faults.set('/fenxiao/api/config/words', { kind: 'refuse', times: 1 })
  app.memberOf('kangning').headimg = 'upload/head/周康宁.png'
  await openAs('kangning', `${fenxiao}/index/index`)
  await page.locator('img[src*="head/周康宁"]').waitFor()
  // Names given as text also match as part of a longer name. "取现" occurs in "取现中" and "取现明细", too,
  // so such short names are patterns from start to end.
  for (const [name, path, title] of [
    ['累计佣金', `${fenxiao}/bill/bill`, '账单'],
    ['累计提现', `${fenxiao}/withdraw_list/withdraw_list`, '取现明细'],
    ['取现中', `${fenxiao}/withdraw_list/withdraw_list`, '取现明细'],
    [/^取现$/, `${fenxiao}/withdraw_apply/withdraw_apply`, '取现'],
    ['取现明细', `${fenxiao}/withdraw_list/withdraw_list`, '取现明细'],
    ['9人', `${fenxiao}/team/team`, '我的伙伴'],
    [/^我的伙伴$/, `${fenxiao}/team/team`, '我的伙伴'],
    ['推广订单', `${fenxiao}/order/order`, '推广订单'],
    ['控销专区', '/tosubcontract/membersalControl/index/index', '控销专区'],
    ['账单', `${fenxiao}/bill/bill`, '账单'],
  ] as const) {
    await page.getByRole('button', { name }).tap()
    await arrived(path)
    await expect.poll(() => page.title()).toBe(title)
    await page.goBack()
    // Waits for the centre's own title before the next round, so that the next button isn't looked
    // for on the screen just left.
    await expect.poll(() => page.title()).toBe('推广中心')
  }
  // Empties the shop's own array in place, so everything that holds it sees no withdrawals.
  shop.state.distribution.withdrawals.length = 0
  await button('取现明细').tap()
  await tab('已拒绝').tap()
  await page.getByText('暂无已拒绝取现记录').waitFor()
  await page.goBack()
  // Any code but 0 says that nothing is paid out today.
  shop.state.faults.set('/fenxiao/api/config/withdraw', { kind: 'refuse', code: 1, message: '今日不可提现' })
  await button('申请提现').tap()
  await reads(/奖金将取现到余额 .* 可取现奖金：￥/)
  await page.getByText(`每月${day}号到${day}号可提现`).waitFor()
  await page.goBack()
  const rates = app.sentTo('/fenxiao/api/fenxiao/level')
  await page.getByRole('button', { name: '金牌' }).tap()
  await expect.poll(() => page.locator('[aria-current=step]').innerText()).toContain('金牌')
  await reads(
    '推广员等级 康宁大药房 金牌 1 铜牌 2 银牌 3 金牌 4 钻石 当前等级佣金比率 一级佣金 5% 二级佣金 2% 距离下一等级：钻石 满足以下全部条件',
  )
  // The user's level is the third of four, and the levels up to it count as reached.
  expect(await page.locator('.fenxiao-level__reached').count()).toBe(3)
  const distributor = shop.state.distribution.of(app.memberOf('kangning'))
  if (!distributor) throw new Error('no distributor')
  const done = achievementsOf(shop.state, distributor)
  // Counts everyone invited directly, whether customer or distributor. The distributors among them
  // have a figure of their own in the text below.
  const children = shop.state.members.filter(({ source_member }) => source_member === 101).length
  await reads(
    `一级分销订单总数 ${done.one_fenxiao_order_num}/ 200 ` +
      `分销订单佣金总额 ${yuan(done.one_fenxiao_order_money)}/ 10000.00 ` +
      `一级分销订单总额 ${yuan(done.one_fenxiao_total_order)}/ 200000.00 ` +
      `自购订单总数 ${done.order_num}/ 150 自购订单总额 ${yuan(done.order_money)}/ 50000.00 ` +
      `一级下线人数 ${children}/ 20 一级下线分销商 2/ 5`,
  )
  expect(rates[0]).toMatchObject({ level: '3' })
  // The number of levels decides how many rates are shown: with 2 there were two above, with 3 the
  // third one, 0.5%, has to appear.
  settings.level = 3
  await openAs('kh107', `${fenxiao}/level/level`)
  await reads(
    / 安康连锁药房 铜牌 .* 一级佣金 3% 二级佣金 1% 三级佣金 0\.5% 距离下一等级：银牌 满足以下任意条件/,
  )
  // Only what the level asks for.
  await reads(/一级分销订单总数 \d+\/ 10 一级分销订单总额 [\d.]+\/ 5000\.00$/)
})

test('the sales of a distributor’s team open above those of the user’s own team', async () => {
  const { page, shop } = app
  await openAs('kangning', '/tosubcontract/salesstatistics/team/team')
  const figures = page.locator('.customer-row:visible', { hasText: '济仁诊所' })
  const all = await figures.getByText('总金额：').textContent()
  await figures.getByRole('button').tap()
  // The first figure must disappear once the other team opens, and return on the way back. That
  // tells the two screens apart, although both list a team.
  await page.getByText(all ?? '').waitFor({ state: 'hidden' })
  await page.goBack()
  await page.getByText(all ?? '').waitFor()
  await tab('下级分销商').tap()
  // Takes the first level only and uses the name from the distributor's record. The comparison
  // below also requires the same order and no further rows.
  const distributors = teamOf(shop.state, app.memberOf('kangning'), 1).map(
    (member) => shop.state.distribution.of(member)?.fenxiao_name,
  )
  const names = page.locator('.customer-row .card-target:visible')
  await expect.poll(() => names.allInnerTexts()).toEqual(distributors)
})
