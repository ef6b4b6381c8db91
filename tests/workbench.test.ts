/*
 * Drives the sales workbench under /subcontractingPages in a browser, as a salesman, a manager,
 * the national agent and a visitor who isn't logged in. A typical test fixes what the shop
 * answers, starts to record the requests to an address, opens a screen as some user, and then
 * compares texts, pictures, links and recorded requests. Answers and records have to be set up
 * before the step that sends the request, or that request is missed. The records grow while a test
 * runs and are mostly compared as whole lists, so one request too many fails a test as well.
 */
import { expect, test } from 'vitest'
import { catalogue, mainSku } from '../shop/catalogue/catalogue.ts'
import { isClear } from './support/clear.ts'
import { isUncovered } from './support/isUncovered.ts'
import { useWorkbench } from './support/workbench.ts'

const app = useWorkbench()
const { answer, button, field, open, pictures, shows } = app

const centre = 'business/business'
/**
 * Shared by the answers for the salesman and for the national agent, so both centres are checked
 * against the same figures. The expected texts below repeat them with their units, such as "2单"
 * and "13人".
 */
const sales = {
  today_order_money: '12.30',
  today_order_count: 2,
  month_order_count: 31,
  total_order_money: '45678.90',
  total_order_count: 456,
  member_count: 13,
}

test('the centre shows what a salesman has sold and earned, and leads to what is behind it', async () => {
  const salesman = {
    ...sales,
    salesman_id: 15,
    salesman_name: '林晓',
    headimg: 'upload/head/林晓.png',
    parent_salesman_name: '赵明远',
    region_name: '杭州城西',
    level: 3,
    account_type: 0,
    total_commission: 1234.5,
    can_withdraw: 61.2,
    account_withdraw: 700,
    account_withdraw_apply: 80.05,
    account_reward: 0,
  }
  await answer('/Salesman/info', salesman)
  await answer('/SalesmanWithdrawal/info', { config: { salesman_words: '提成' } })
  // Starts before the screen opens, because the centre asks for the shop's word while it loads.
  const words = app.sentTo('/SalesmanWithdrawal/info')
  await open('linxiao', centre)
  // Amounts come as numbers here and are shown with two decimals: 1234.5 becomes 1234.50, and 61.2
  // becomes 61.20.
  await shows('林晓 上级：赵明远 杭州城西 累计提成 1234.50 可提现（元） 61.20')
  await pictures('head/林晓')
  await isClear(app.page)
  expect(words).toMatchObject([{ type: 'order' }])
  // Pairs the name of each button with the address it leads to. Addresses with a leading slash lie
  // outside /subcontractingPages. The id 15 comes from the answer above, not from the account that
  // is logged in.
  await app.expectWays({
    我的邀请码: 'qrcodeInvitation/qrcodeInvitation?ifSalesman=true',
    '累计提成 1234.50': 'order/order?salesman_id=15',
    申请提现: 'cashOut/cashOut',
    '700.00 累计提现': 'cashOut/list',
    '80.05 提现中': 'cashOut/list',
    '0.00 奖励金额': 'awardList/awardList',
    '12.30 今日销售额（元）': 'order/order?transfer=today&salesman_id=15',
    '2单 今日订单': 'order/order?transfer=today&salesman_id=15',
    '31单 当月订单': 'order/order?transfer=month&salesman_id=15',
    '45678.90 总销售额（元）': 'order/order?salesman_id=15',
    '456单 总订单量': 'order/order?salesman_id=15',
    '13人 客户数量': 'businessList/businessList?level=3&salesman_id=15',
    '13 我的客户': 'businessList/businessList?level=3&salesman_id=15',
    我的任务: 'businessMyTask/businessMyTask',
    我的数据: 'mydata/mydata',
    我的提现: 'cashOut/cashOut',
    销售订单: 'order/order?salesman_id=15',
    品种查询: '/pages/goods/list/list?showCar=false&showCommission=true',
    缺货登记: 'stockout/stockout',
    公海客户: '/highseasPage/highseasMain/highseasMain?type=salseman&level=3',
  })

  // The shop's word for commission also stands on the screens behind.
  await button('申请提现').tap()
  await app.page.getByRole('article').getByText('提成', { exact: true }).first().waitFor()
  await button('统计明细').tap()
  await app.page.getByRole('tab', { name: '提成' }).waitFor()
  // The button for the list of withdrawals is on the screen before the statistics, so the test has
  // to go back first.
  await app.page.goBack()
  await button('提现明细').tap()
  await button('筛选').tap()
  await button('提成').waitFor()
  await app.page.goto(`/subcontractingPages/${centre}`)

  // A manager has a team instead of customers.
  await answer('/Salesman/info', { ...salesman, level: 2, today_order_money: 0 })
  await app.page.reload()
  await button('13 我的团队').waitFor()
  await button('0.00 今日销售额（元）').waitFor()
  // Comes after the two waits on purpose: on a screen that is still loading, the count would be 0
  // as well.
  expect(await app.page.getByRole('button', { name: /缺货登记|客户数量/ }).count()).toBe(0)
})

test('the centre shows the national agent what all salesmen have sold, and leads to what is behind it', async () => {
  await answer('/getNationalAgencyInfo', { ...sales, salesman_count: 9 })
  // The answer above holds figures only. Name, account and picture are those of the member in the
  // shop's state, so the picture is set there, before the screen opens.
  app.memberOf('quanguo').headimg = 'upload/head/全国总代理.png'
  await open('quanguo', centre)
  await shows('昵称：全国总代理 账号：quanguo')
  await pictures('head/全国总代理')
  await isClear(app.page)
  await app.expectWays({
    '12.30 今日销售额（元）': 'order/q_order?transfer=today',
    '2单 今日订单': 'order/q_order?transfer=today',
    '31单 当月订单': 'order/q_order?transfer=month',
    '45678.90 总销售额（元）': 'order/q_order',
    '456单 总订单量': 'order/q_order',
    '13人 客户数量': 'businessList/q_businessList?type=member',
    '9 业务员': 'businessList/q_businessList?type=salesman',
    '13 客户数': 'businessList/q_businessList?type=member',
    销售订单: 'order/q_order',
    品种查询: '/pages/goods/list/list?showCar=false&showCommission=true&ifAllType=true',
    提成统计: 'statistics/statistics?type=commission',
    奖励统计: 'statistics/statistics?type=reward',
    区域分布: 'region/region',
    任务情况: 'businessMyTask/q_businessMyTask',
    公海客户: '/highseasPage/highseasMain/highseasMain?type=all',
  })
})

test('a salesman’s totals are those of the chosen months, even after a look at their orders', async () => {
  const { page } = app
  const now = new Date()
  // Months count from 0 in JavaScript, and the addresses below need two digits: March gives 2,
  // then 3, then "03".
  const [year, month] = [now.getFullYear(), String(now.getMonth() + 1).padStart(2, '0')]
  await open('linxiao', centre)
  const total = page.getByRole('button', { name: '总订单量' })
  const all = await total.innerText()
  // Recorded only from here on, after the centre has loaded. The list therefore starts with the
  // request for the chosen months.
  const infos = app.sentTo('/Salesman/info')
  // Keeps the next answer back until release is called. Otherwise the dashes that stand in for the
  // totals could be gone before the test looks.
  const counted = await app.holdAnswer('/Salesman/info')
  for (const [name, chosen] of [
    ['开始时间', year - 1],
    ['结束时间', year],
  ] as const) {
    await button(`选择${name}`).tap()
    expect(await app.pickYear(name, chosen)).toBe(year)
    await button(`${chosen}年${month}月`).waitFor()
  }
  // Until the shop has counted them, the former totals would mislead.
  await expect.poll(() => total.innerText()).toMatch(/^--/)
  counted.release()
  const months = { startTime: `${year - 1}年${month}月`, endTime: `${year}年${month}月` }
  // A list with exactly one entry: choosing the start alone must not send a request, only the
  // complete span does.
  await expect.poll(() => infos).toMatchObject([months])
  // While the dashes are shown, this gives the former text, so the poll goes on waiting. It ends
  // only with a new text that begins with a digit.
  const ofMonths = () => total.innerText().then((text) => (/^\d/.test(text) ? text : all))
  await expect.poll(ofMonths).not.toBe(all)
  const chosen = await total.innerText()

  const orders = app.sentTo('/SalesmanOrder/page')
  await total.tap()
  await expect
    .poll(app.address)
    .toBe(`order/order?transfer=${year - 1}-${month}~${year}-${month}&salesman_id=915`)
  // The months of the centre reach the list of orders as a day, the first of the starting month. A
  // span from 2025-03 to 2026-03 starts with 2025-03-01.
  await expect.poll(() => orders).toMatchObject([{ create_time: `${year - 1}-${month}-01` }])
  // The button's text begins with the number, and parseInt stops at the first character that isn't
  // a digit, so the unit and the label fall away.
  await page.getByText(`有效订单数：${parseInt(chosen)}`).waitFor()
  await page.goBack()
  // Coming back counts again, and with the same months. If the choice were lost on the way, the
  // second request would lack them.
  await expect.poll(() => infos).toMatchObject([months, months])
  await expect.poll(() => total.innerText()).toBe(chosen)
})

test('a manager sees what the customers of a salesman have done in a period, and who they are', async () => {
  await answer('/myData', {
    customer_num: 13,
    sales_num: '2040.80',
    customer_visit_num: 38,
    online_customer_num: 5,
    appointment_num: 4,
    order_num: 23,
    two_customer_visit_num: 8,
  })
  await answer('/onlineCustomerList', [
    { nickname: '济仁诊所', username: 'jiren', headimg: 'upload/head/孙济仁.png' },
  ])
  const asked = app.sentTo('/myData')
  await open('heshuting', 'mydata/mydata?salesman_id=15')
  await shows(
    '他的数据 数据概况 客户量 13 销售额 2040.80 客户访问量 38 在线客户量 5 预约客户量 4 客户活跃情况',
  )
  expect(await app.page.title()).toBe('他的数据')
  await isClear(app.page)
  // The order matters: the half year is chosen last, so the links checked below carry timeType=3.
  // The first entry in the list of requests, with type 1, comes from opening the screen.
  for (const period of ['近一个月', '近一年', '近半年']) await field('时间').selectOption(period)
  await expect
    .poll(() => asked)
    .toMatchObject([
      { salesman_id: '15', timeType: '1' },
      { salesman_id: '15', timeType: '2' },
      { salesman_id: '15', timeType: '4' },
      { salesman_id: '15', timeType: '3' },
    ])
  // The 8 in the last name is two_customer_visit_num. The 38 further up is customer_visit_num, so
  // the two figures must not be mixed up.
  await app.expectWays({
    '在线客户量 5': 'mydataList/mydataList?salesman_id=15',
    '预约客户量 4': '/highseasPage/myUserReservationInfo/myUserReservationInfo?salesman_id=15',
    '客户下单量 23': 'orderDetails/orderDetails?salesman_id=15&timeType=3',
    '客户访问量 8': 'customerVisits/customerVisits?salesman_id=15&timeType=3&type=2',
  })
  await app.page.getByRole('button', { name: '在线客户量' }).tap()
  await shows('济仁诊所 账号：jiren')
  await pictures('head/孙济仁')
  await isClear(app.page)
})

test('a manager finds the customers of a salesman by their orders and their visits in a period', async () => {
  const { page } = app
  // Fixes the month, so that the expected span from 2025-03 to 2026-03 holds whenever the test
  // runs. It has to come before the screens open, as they would otherwise read the real time.
  await page.clock.install({ time: '2026-03-05T09:00' })
  const customer = { username: 'jiren', nickname: '济仁诊所', headImg: 'upload/head/孙济仁.png' }
  // Both times are in the same row. The tab decides which one is shown: the last visit at first,
  // the last order after the tap on "下单".
  const times = { last_order_time: '2026-12-01 09:05:00', login_time: '2026-12-03 10:00:00' }
  await answer('/customerOrderNum', { data: [{ ...customer, order_num: 7, order_money: '71.50' }] })
  await answer('/customerVisitNum', { data: [{ ...customer, ...times }] })
  const orders = app.sentTo('/customerOrderNum')
  const visits = app.sentTo('/customerVisitNum')
  // What the first request holds when nothing has been chosen yet. The 3 comes from the address of
  // the screen, and so does the salesman, which is why the id is text.
  const period = { salesman_id: '15', keyword: '', startTime: '', endTime: '', timeType: '3' }
  // Spread from period, so a filter that dropped the salesman or added a keyword would fail the
  // comparison.
  const narrowed = { ...period, startTime: '2025-03', endTime: '2026-03', timeType: '4' }

  async function narrow() {
    await button('筛选').tap()
    await app.chooseSpan('开始时间', '结束时间')
    await button('近一年').tap()
    await isClear(page, '.filter-drawer')
    await button('确定').tap()
  }

  await open('heshuting', 'orderDetails/orderDetails?salesman_id=15&timeType=3')
  await shows('jiren｜济仁诊所 下单量 7 总金额 ¥ 71.50')
  await pictures('head/孙济仁')
  await isClear(page)
  await narrow()
  await button('筛选').tap()
  await button('重置').tap()
  // Here "重置" also closes the drawer.
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  await page.getByRole('searchbox').fill('济仁')
  // A reset leads to timeType 1, not back to the 3 with which the screen was opened.
  const all = { ...period, timeType: '1' }
  await expect.poll(() => orders).toMatchObject([period, narrowed, all, { ...all, keyword: '济仁' }])

  await open('heshuting', 'customerVisits/customerVisits?salesman_id=15&timeType=3&type=2')
  await shows('jiren 济仁诊所 最近访问时间：2026-12-03 10:00:00')
  await pictures('head/孙济仁')
  await page.getByRole('tab', { name: '下单' }).tap()
  await shows('jiren 济仁诊所 最近下单时间：2026-12-01 09:05:00')
  await isClear(page)
  await page.getByRole('searchbox').fill('济仁')
  await button('搜索').last().tap()
  // Clearing the keyword searches at once: the fourth request below has an empty keyword again,
  // though "搜索" isn't tapped a second time.
  await button('清空').tap()
  await narrow()
  // Resetting and confirming together add one request, the last in the list. The tab stays as it
  // was, so the type is still 1.
  await button('重置').tap()
  await button('确定').tap()
  await expect
    .poll(() => visits)
    .toMatchObject([
      { ...period, type: '2' },
      { ...period, type: '1' },
      { ...period, type: '1', keyword: '济仁' },
      { ...period, type: '1' },
      { ...narrowed, type: '1' },
      { ...all, type: '1' },
    ])
})

test('a shortage is registered for the chosen customer, or for a salesman without customers', async () => {
  const { page, shop } = app
  const asked = app.sentTo('/stockoutLog')
  await open('linxiao', 'stockout/stockout')
  // The first error comes into view, even on a small screen.
  await page.setViewportSize({ width: 375, height: 400 })
  // Nothing is filled in yet, so this only brings up the messages.
  await button('提交').tap()
  const error = page.getByText('请选择客户', { exact: true })
  // The position counts from the top of the visible part, so it is negative for a message that has
  // been scrolled past. The poll gives the scrolling time to end.
  await expect.poll(async () => (await error.boundingBox())?.y).toBeGreaterThan(0)
  await page.setViewportSize({ width: 375, height: 740 })
  // Four, because the customer has a message of its own and the remark may stay empty. The last
  // part of this test submits without a remark, too.
  expect(await page.getByText('请填写完整信息').count()).toBe(4)
  await isClear(page)
  await field('客户').tap()
  // Taps two customers in turn. The later one replaces the former, and only the second name is
  // shown afterwards.
  for (const name of ['西溪大药房', '仁和堂药店']) await page.getByRole('button', { name }).tap()
  await button('确定').tap()
  await shows('客户 仁和堂药店')
  // A second tap takes the choice back.
  await field('客户').tap()
  await page.getByRole('button', { name: '仁和堂药店', pressed: true }).tap()
  await button('确定').tap()
  await shows('客户 点击选择客户')
  await field('客户').tap()
  await page.getByRole('button', { name: '仁和堂药店', pressed: false }).tap()
  await button('确定').tap()
  await shows('客户 仁和堂药店')
  // The remark is one character short of its limit. Typing "12" after it keeps the 1 and drops the
  // 2, which gives the counter 50/50 and the expected reason. It has to stay the last entry, as
  // the typed characters go to the field that was filled last.
  const entries = {
    商品名称: '板蓝根颗粒',
    商品规格: '10g×20袋',
    厂家: '示例药业',
    缺货数量: '30',
    缺货备注: '急'.repeat(49),
  }
  for (const [name, text] of Object.entries(entries)) await field(name).fill(text)
  // The remark takes 50 characters.
  await page.keyboard.type('12')
  await shows('50/50')
  await expect.poll(() => page.getByText('请填写完整信息').count()).toBe(0)
  await button('提交').tap()
  await app.told('提交成功')
  // Checked in the shop's state, so it shows what was stored and not merely what the screen said.
  // The quantity stays text.
  expect(shop.state.stockouts).toMatchObject([
    {
      customer: { nickname: '仁和堂药店' },
      goods_name: '板蓝根颗粒',
      specs: '10g×20袋',
      manufactor: '示例药业',
      stockout_num: '30',
      reason: `${entries.缺货备注}1`,
    },
  ])
  // Salesman and customer are sent apart: 915 is the salesman's id, 110 the chosen customer's
  // member id.
  expect(asked).toMatchObject([{ salesman_id: '915', member_id: '110' }])

  // The next shortage may be a different customer's.
  await open('linxiao', 'stockout/stockout')
  await shows('客户 点击选择客户')

  // Salesmen without customers register shortages of their own.
  await answer('/myTeamList', { total: 0, data: [] })
  // The screen already open had been given customers, so it has to load again to get the empty
  // team.
  await page.reload()
  await field('商品名称').fill('板蓝根颗粒')
  expect(await field('客户').count()).toBe(0)
  for (const name of ['商品规格', '厂家', '缺货数量']) await field(name).fill('1')
  // The request still goes out and is recorded below, but the screen gets no reply. It can't know
  // whether the shortage was stored.
  await app.loseAnswer('/stockoutLog')
  await button('提交').tap()
  // With no customer to choose, the salesman's own member id, 15, takes the customer's place.
  await expect.poll(() => asked[1]).toMatchObject({ salesman_id: '915', member_id: '15' })
  await page.getByText('加载中').waitFor({ state: 'detached' })
  await button('提交').tap()
  await page.getByText('上次提交没有收到回复').waitFor()
  // Still two: the second tap on "提交" asked the user first, because sending again could register
  // the same shortage twice.
  expect(asked).toHaveLength(2)
  await button('取消').tap()
  await page.getByText('返回', { exact: true }).tap()
  await expect.poll(app.address).not.toContain('stockout')
})

/** The screen, what stays in view, a text of each row, and how many rows load at least. Most pages have ten. */
const longLists = {
  linxiao: [
    ['order/order', '筛选', '下单时间', 11],
    ['businessList/businessList?level=3', '筛选', '注册时间', 9],
    ['cashOut/list', '筛选', '申请时间', 11],
    ['cashOut/statistics', '筛选', '查看详情', 11],
    ['../highseasPage/highseasMain/highseasMain?type=salseman&level=3', '筛选', '上次登录', 11],
    ['../tosubcontract/valet/team/team', '清除绑定', 'ERPID：', 11],
    ['../otherpages/selectMember/selectMember?type=salseman', '确定', '客户等级', 11],
  ],
  heshuting: [
    ['orderDetails/orderDetails?timeType=4', '筛选', '总金额', 11],
    ['customerVisits/customerVisits?timeType=4', '筛选', '最近下单时间', 11],
  ],
  quanguo: [
    ['order/q_order', '筛选', '下单时间', 11],
    ['businessList/q_businessList?type=member', '筛选', '注册时间', 11],
    ['statistics/statistics?type=commission', '搜索', '业务员账号', 9],
    ['businessMyTask/q_businessMyTask', '月销售总额任务', '创建时间', 11],
  ],
} as const

// Makes one test for each user, which goes through that user's screens in turn. The time limit is
// raised to two minutes because each list has to be scrolled until more of it has loaded.
test.each(Object.entries(longLists))(
  'what searches the long lists of %s stays in view',
  async (who, lists) => {
    const { page } = app
    for (const [screen, name, row, count] of lists) {
      await open(who, screen)
      const rows = page.getByText(row)
      // Runs anew with each poll. Scrolling to the last row makes the list load its next page,
      // which has a new last row, until the count is reached. With ten rows to a page, 11 proves
      // that a second page has come.
      const loaded = async () => {
        await rows.last().scrollIntoViewIfNeeded()
        return rows.count()
      }
      await expect.poll(loaded, { message: screen }).toBeGreaterThanOrEqual(count)
      // The first row must have left the view at the top. Without this, a list that never scrolled
      // would pass the next check for no reason.
      await expect.poll(async () => (await rows.first().boundingBox())?.y).toBeLessThan(0)
      await expect.poll(() => isUncovered(button(name).first()), { message: screen }).toBe(true)
      // Only the two lists of customers go on to the search.
      if (row !== '注册时间') continue
      // What is found begins at the top.
      await page.getByRole('searchbox').fill('138')
      await expect.poll(async () => (await rows.first().boundingBox())?.y).toBeGreaterThan(0)
    }
  },
  120_000,
)

test('the search and filters of a customer’s cart, commissions and reservations stay in view', async () => {
  const { page } = app
  const customer = app.memberOf('jiren').member_id
  // The cart has to be longer than the screen, and the ninth row is scrolled to below, so fewer
  // than nine goods would leave that step waiting in vain.
  for (const goods of catalogue.slice(0, 12)) app.shop.state.carts.put(customer, mainSku(goods), 1)
  // One set of rows serves both answers. Nine are just enough for nth(8), which counts from 0.
  const many = Array.from({ length: 9 }, (_, index) => ({
    region_name: `第${index}区`,
    username: `kh${index}`,
    nickname: `第${index}药店`,
  }))
  await answer('/getGoodsCommission', many)
  await answer('/memberAppointmentList', many)
  for (const [screen, name, row] of [
    [`businessList/cart?member_id=${customer}`, '商品搜索', '数量：'],
    ['commission/commission?goodsId=1&title=口罩', '提成类型', '区域名称'],
    ['../highseasPage/myUserReservationInfo/myUserReservationInfo', '近期时间', '预约时间'],
  ] as const) {
    await open('linxiao', screen)
    await page.getByText(row).nth(8).scrollIntoViewIfNeeded()
    await expect.poll(async () => (await page.getByText(row).first().boundingBox())?.y).toBeLessThan(0)
    await expect.poll(() => isUncovered(field(name)), { message: screen }).toBe(true)
  }
})

test('a salesman sees the shop’s own page of sales', async () => {
  await open('linxiao', 'echarts/echarts')
  await app.page.frameLocator('iframe').getByRole('listitem').first().waitFor()
  // The page has stored the login in its own way. The app's is still there, as JSON.
  expect(await app.page.evaluate(() => localStorage.getItem('token'))).toMatch(/^"/)
  // It fills the screen below the title.
  expect((await app.page.locator('iframe').boundingBox())?.height).toBeGreaterThan(600)
})

test('a salesman who isn’t logged in gets to a screen of the workbench through the login', async () => {
  const { page } = app
  // Has to come before the first screen loads, since that is when the colours of the shop are
  // asked for.
  await app.changeAnswer('/api/config/init*', ({ data }) => (data.style_theme = 'theme-green'))
  // The choice of a customer asks first.
  const choice = '/tosubcontract/valet/team/team'
  await page.goto(choice)
  await button('立即登录').tap()
  // The address of the choice is wrapped in several layers: searchParams takes off the first, the
  // two calls here the others. Before the login screen is there, the parameter is missing and this
  // gives an empty text, so the poll goes on.
  const back = () =>
    decodeURIComponent(decodeURIComponent(new URL(page.url()).searchParams.get('back') ?? ''))
  await expect.poll(back).toBe(choice)

  await page.goto('/subcontractingPages/mydata/mydata?salesman_id=915')
  // The shop has chosen green.
  const colour = () => button('去登录').evaluate((element) => getComputedStyle(element).backgroundColor)
  await expect.poll(colour).toBe('rgb(11, 122, 75)')
  await button('去登录').tap()
  await app.logIn('heshuting')
  await page.getByText('客户活跃情况').waitFor()
  // The parameter must survive the way through the login, or the manager would see the wrong
  // person's figures.
  expect(page.url()).toContain('mydata?salesman_id=915')
})
