/*
 * Drives the staff's order and sales screens in a browser and checks them against two sources: the
 * shop's own state, which the tests read and change in place, and fixed answers given in its
 * stead. What a screen asks for matters as much as what it shows, so a watcher for requests is set
 * up before the step that sets them off. Tests about midnight install the page's clock before the
 * screen opens. The lists of the manager and the national agent go through one test fed from a
 * table, because their answers carry much the same facts under different field names.
 */
import { expect, test } from 'vitest'
import { isSold, moneyOf } from '../shop/staff/sales.ts'
import { isClear } from './support/clear.ts'
import { useWorkbench } from './support/workbench.ts'

const app = useWorkbench()
const { answer, button, open, openAs, pictures, shows } = app
/**
 * Reads `app.page` at each call, so it works on the page of the running test. A name given as a
 * string also matches a part of the label: "全部" finds a tab that reads "全部 12".
 */
const tab = (name: string) => app.page.getByRole('tab', { name })

test('a manager gets from the month’s sales to their orders, and finds those of a customer', async () => {
  const { page, shop } = app
  await openAs('heshuting', '/subcontractingPages/business/business')
  const month = page.getByRole('button', { name: '当月订单' })
  // `parseInt` takes the digits at the start of the button's text and drops the label after them.
  // Without leading digits, the count becomes NaN and the wait for "有效订单数：NaN" fails.
  const count = parseInt((await month.textContent()) ?? '')
  await month.tap()
  await page.getByText(`有效订单数：${count}`).waitFor()

  await button('筛选').tap()
  await page.getByPlaceholder('请输入客户名称/电话').fill('济仁')
  await page.keyboard.press('Escape')
  // Only a confirmed filter is used.
  const asked = page.waitForRequest(/SalesmanOrder\/page/)
  await tab('待结算').tap()
  // The body is form-encoded, so the name has to be searched for in its encoded form. The plain
  // characters would be absent even if the filter had been sent.
  expect((await asked).postData()).not.toContain(encodeURIComponent('济仁'))

  const orders = shop.state.orders.of(app.memberOf('jiren').member_id)
  await tab('全部').tap()
  await button('筛选').tap()
  await button('重置').tap()
  await page.getByPlaceholder('请输入客户名称/电话').fill('济仁')
  await button('确定').tap()
  await tab(`全部 ${orders.length}`).waitFor()
  const sold = orders.filter(isSold)
  // `moneyOf` counts in hundredths: 123450 becomes "1234.50". The tab label 全部 straight after the
  // count marks where the number ends, so an expected 1 isn't found inside 12.
  await shows(`销售额：￥${(moneyOf(sold) / 100).toFixed(2)} 有效订单数：${sold.length} 全部`)
  await page.getByText('一级合计佣金').first().waitFor()
  // The rows of the earlier list may still be there for a moment, hence a poll instead of a single
  // count.
  await expect.poll(() => page.getByText('康宁大药房').count()).toBe(0)
  await tab('已退款').tap()
  await page.getByText('雾化器').waitFor()
  // Without the orders, the figures of those before would mislead.
  const figure = page.getByText(/有效订单数：\s*\d/)
  // The figure has to be seen before the fault is set. Otherwise the wait for its removal could
  // succeed at once, before any figure had been drawn. The pattern asks for a digit, so a bare
  // label without a number counts as removed.
  await figure.waitFor()
  shop.state.faults.set('/staff/api/salesmanorder/page', { kind: 'refuse' })
  await tab('已结算').tap()
  await figure.waitFor({ state: 'detached' })
})

test('after midnight, the list moves on from today to the next day, unless the user has chosen a day', async () => {
  const { page } = app
  // Waits for a request whose body asks for orders from that day on. A request without a body
  // gives false and the wait goes on.
  const day = (date: string) =>
    page.waitForRequest((request) => request.postData()?.includes(`create_time=${date}`) ?? false)
  await page.clock.install({ time: '2026-03-05T23:50' })
  await openAs('linxiao', '/subcontractingPages/order/order?transfer=today')
  await button('筛选').tap()
  await page.getByPlaceholder('请输入客户名称/电话').fill('济仁')
  await button('确定').tap()
  // Confirming a customer's name doesn't count as choosing a day, so the list must still move on.
  // An hour after 23:50 on 5 March it is 00:50 on 6 March, and the new request has to carry that
  // date.
  const next = day('2026-03-06')
  await page.clock.fastForward('01:00:00')
  await next

  await button('筛选').tap()
  // The buttons' names contain their current dates, so finding them with 2026-03-06 also proves
  // that both ends of the span have moved on. Both are then set back to the 5th by hand.
  for (const name of ['下单开始时间', '下单截止时间']) {
    await button(`${name} 2026-03-06`).tap()
    const picker = page.getByRole('dialog', { name })
    await picker.getByRole('button', { name: '05', exact: true }).tap()
    await picker.getByRole('button', { name: '确定' }).tap()
  }
  const chosen = day('2026-03-05')
  await button('确定').tap()
  await chosen
  // Another 24 hours lead to the 7th. The chosen 5th must stay in the field and in the picker,
  // while the picker already offers the 7th.
  await page.clock.fastForward('24:00:00')
  await button('筛选').tap()
  await button('下单截止时间 2026-03-05').tap()
  const picker = page.getByRole('dialog', { name: '下单截止时间' })
  await app.reads('2026-03-05', picker.getByRole('status'))
  await picker.getByRole('button', { name: '07', exact: true }).waitFor()
})

test('an open workbench loads new figures after midnight', async () => {
  const { page } = app
  await page.clock.install({ time: '2026-03-05T23:50' })
  await openAs('linxiao', '/subcontractingPages/business/business')
  await page.getByText('今日销售额').waitFor()
  // The answer is changed only once the screen has loaded, so the new amount has to come from a
  // later request, the one set off by midnight.
  await app.changeAnswer('/Salesman/info?*', ({ data }) => (data.today_order_money = '31.40'))
  await page.clock.fastForward('01:00:00')
  await shows('31.40 今日销售额')
})

test('the days chosen in the goods list also apply to the orders of each of its goods', async () => {
  const { page } = app
  await openAs('quanguo', '/pages/goods/list/list?showCar=false&showCommission=true&ifAllType=true')
  await button('筛选').tap()
  await button('结束时间').tap()
  const picker = page.getByRole('dialog', { name: '结束时间' })
  // The event goes straight to the year, without the scrolling and the checks for visibility that
  // a tap makes. With an end in 2001, the lists of orders below are expected to be empty.
  await picker.getByRole('button', { name: '2001', exact: true }).dispatchEvent('click')
  await picker.getByRole('button', { name: '确定' }).tap()
  // The picker has a "确定" of its own, so it must be gone before the drawer's button is looked up
  // by the same name.
  await picker.waitFor({ state: 'hidden' })
  await button('确定').tap()
  // The chosen days stay if the user resets the drawer, but closes it without "确定".
  await button('筛选').tap()
  await button('重置').tap()
  await page.keyboard.press('Escape')

  // Two goods are tried, to show that the days aren't used up by the first visit. In each, the
  // other tabs have to keep them too.
  for (const number of [0, 1]) {
    await button('销售订单').nth(number).tap()
    await page.getByText('暂无订单').waitFor()
    for (const state of ['待结算', '已结算', '已退款']) {
      await tab(state).tap()
      await page.getByText(`暂无${state}订单`).waitFor()
    }
    await button('筛选').tap()
    // Only the year was chosen, so the name is matched up to "2001-" and leaves month and day
    // open.
    await page.getByRole('button', { name: '下单截止时间 2001-' }).waitFor()
    await page.keyboard.press('Escape')
    await page.goBack()
  }
})

test('a salesman sees neither the orders of other teams nor what the managers earn', async () => {
  const { page } = app
  const answer = page.waitForResponse(/SalesmanOrder\/page/)
  await openAs('linxiao', '/subcontractingPages/order/order?salesman_id=915')
  await page.getByText('三级区域业务员：林晓').first().waitFor()
  // The raw answer is searched, not just the screen: a manager's name must not even reach the
  // salesman's phone.
  expect(await (await answer).text()).not.toContain('何淑婷')

  // A reservation card of the customer pool leads to the orders of that customer and time.
  const time = { appointment_time: '2026-12-01 09:00:00', cancel_time: '', untie_time: '2026-12-31 09:00:00' }
  const asked = app.sentTo('/SalesmanOrder/page')
  const fixed = `salesman=林晓&customername=济仁&time=${JSON.stringify(time)}`
  await page.goto(`/subcontractingPages/order/order?${fixed}`)
  // The array has a single element and must match in length too, so the screen may ask only once,
  // with the values from the address.
  await expect.poll(() => asked).toMatchObject([{ salesman: '林晓', customername: '济仁', ...time }])
  await button('筛选').tap()
  // Counting doesn't wait, so the drawer has to be open first. Otherwise zero name fields would be
  // found in a drawer that hasn't appeared yet.
  await page.getByPlaceholder('请输入订单号').waitFor()
  expect(await page.getByPlaceholder(/业务员|客户名称/).count()).toBe(0)
  await button('重置').tap()
  await button('确定').tap()
  // A reset empties the two names from the address, but the reservation's times stay in force.
  await expect.poll(() => asked.at(-1)).toMatchObject({ salesman: '', customername: '', ...time })

  await page.goto('/subcontractingPages/order/order?salesman_id=922')
  await page.getByText('您没有查看权限').first().waitFor()
  await button('返回首页').tap()
  await page.waitForURL('**/pages/index/index/index')
})

/**
 * The three amounts differ, so a commission shown beside the wrong person is noticed.
 */
const earners = {
  one_salesman_name: '何淑婷',
  one_commission: '0.10',
  two_salesman_name: '赵明远',
  two_commission: '0.20',
  three_salesman_name: '林晓',
  three_commission: '0.40',
}
const order = {
  order_no: 'DD001',
  order_status_name: '待发货',
  mobile: '13800000104',
  pay_money: '28.40',
  delivery_money: '10.00',
  total_pay_money: '38.40',
}
const line = { ...earners, order_goods_id: 1, goods_name: '板蓝根颗粒', num: 3, real_goods_money: '28.30' }
const attr = { attr_factory: '示例药业', attr_specs: '10g×20袋' }
const picture = 'upload/goods/板蓝根颗粒.jpg'
const time = '2026-12-01 09:05:00'

/**
 * Each entry pairs an answer with the text and the request fields it must lead to. The manager's
 * order totals of 0.21 and 0.41 differ from the 0.20 and 0.40 of its line, so the two can't be
 * mixed up. The manager's expected text leaves out the first level, although the line contains it.
 * The agent's totals leave out a first level of 0. For the counts 120, 3, 98 and 0, the manager's
 * tabs cap the first at "99+", while the agent's show 120 and 0.
 */
const lists = [
  {
    user: 'manager',
    who: 'heshuting',
    screen: 'order/order?salesman_id=15&type=1',
    path: '/SalesmanOrder/page',
    counted: '/getsalesmanOrderCount',
    row: {
      ...order,
      nickname: '济仁诊所',
      three_salesman_name: '林晓',
      login_level: 2,
      two_commission: '0.21',
      three_commission: '0.41',
      created_at: time,
      salesmanOrder: [
        { ...line, goods_image: picture, promotion_label: 'discount', attr, status_name: '已退款' },
      ],
    },
    totals: '二级合计 ¥0.21 三级合计 ¥0.41',
    commission: '特价提成',
    earned: '二级区域业务员： 赵明远 ¥0.20 三级区域业务员： 林晓 ¥0.40',
    freight: '邮费',
    badges: ['全部 99+', '待结算 3', '已结算 98', '已退款'],
    fields: { salesman: '林', customername: '济仁', salesman_id: '15' },
  },
  {
    user: 'national agent',
    who: 'quanguo',
    screen: 'order/q_order?goods_id=7&type=1',
    path: '/getNationalAgencyPage',
    counted: '/getOrderCount',
    row: {
      ...order,
      name: '济仁诊所',
      salesman_name: '林晓',
      total_one_commission: 0,
      total_two_commission: 0.2,
      total_three_commission: 0.4,
      create_time: time,
      orderGoods: [
        {
          ...line,
          sku_image: picture,
          promotion_label: 'bundling',
          goods_attr: attr,
          delivery_status_name: '已退款',
        },
      ],
    },
    totals: '二级合计佣金 ¥0.20 三级合计佣金 ¥0.40',
    commission: '组合提成',
    earned: '一级区域业务员： 何淑婷 ¥0.10 二级区域业务员： 赵明远 ¥0.20 三级区域业务员： 林晓 ¥0.40',
    freight: '运费',
    badges: ['全部 120', '待结算 3', '已结算 98', '已退款 0'],
    fields: { salesman_name: '林', keyword: '济仁', goods_id: '7', order_no: 'DD001' },
  },
]

test.each(lists.map((list) => [list.user, list] as const))(
  'the %s filters sales orders, and sees what each has brought',
  async (_, kind) => {
    const { page, context } = app
    await context.grantPermissions(['clipboard-read', 'clipboard-write'])
    // A fixed day makes the dates of the chosen span predictable: they go out as 2025-03-05 and
    // 2026-03-05.
    await page.clock.install({ time: '2026-03-05T09:00' })
    await answer(kind.path, { total_count: 5, sum_money: '1234.5', data: [kind.row] })
    await answer(kind.counted, [120, 3, 98, 0])
    const pages = app.sentTo(kind.path)
    const counts = app.sentTo(kind.counted)
    await open(kind.who, kind.screen)
    await shows('销售额： ￥1234.50 有效订单数： 5')
    // The parts are joined into one text, so their order on the card is checked as well. The
    // line's 28.30 and the order's 28.40 differ on purpose of the comparison: each must stand
    // beside its own label.
    await shows(
      [
        '订单编号：DD001 复制 待发货 济仁诊所 复制 电话：13800000104 复制 林晓 待发货',
        `${kind.totals} 板蓝根颗粒 ${kind.commission} 厂家：示例药业 规格：10g×20袋 x3 ${kind.earned}`,
        `已退款 支付金额：¥28.30 商品总价 ￥28.40 ${kind.freight} ￥10.00 合计 ¥38.40 下单时间：${time}`,
      ].join(' '),
    )
    await pictures('goods/板蓝根颗粒')
    await isClear(page)
    for (const badge of kind.badges) await tab(badge).waitFor()
    for (const [name, text] of [
      ['复制订单编号', 'DD001'],
      ['复制客户名称', '济仁诊所'],
      ['复制电话', '13800000104'],
    ] as const) {
      await button(name).tap()
      await expect.poll(() => page.evaluate(() => navigator.clipboard.readText())).toBe(text)
    }
    await app.told('复制成功')

    await button('筛选').tap()
    expect(await app.chooseSpan('下单开始时间', '下单截止时间')).toBe(2026)
    await page.getByPlaceholder('请输入业务员姓名').fill('林')
    await page.getByPlaceholder('请输入客户名称/电话').fill('济仁')
    await page.getByPlaceholder('请输入订单号').fill('DD001')
    await isClear(page, '.filter-drawer')
    await button('确定').tap()
    await tab('已结算').tap()
    const filter = { ...kind.fields, create_time: '2025-03-05', end_time: '2026-03-05' }
    // Exactly three requests may go out: on opening, on confirming and on changing the tab. The
    // status starts as "1" because of `type=1` in the address, and the filter must survive the
    // change to "2".
    await expect
      .poll(() => pages)
      .toMatchObject([
        { status: '1', create_time: '', order_no: '' },
        { ...filter, status: '1', order_no: 'DD001' },
        { ...filter, status: '2', order_no: 'DD001' },
      ])
    // Two requests for counts, not three: changing the tab doesn't ask for them again.
    expect(counts).toMatchObject([{ create_time: '' }, filter])
  },
)

test('a ticked order isn’t paid with a different one, nor after a look at orders in a different state', async () => {
  const { page, shop } = app
  // The two orders belong to different customers of the same salesman, and both still wait for
  // payment.
  const [ticked, other] = ['kh106', 'kh107'].map((username) =>
    shop.state.orders.of(app.memberOf(username).member_id).find(({ status }) => status === 'unpaid'),
  )
  await openAs('linxiao', '/tosubcontract/customerorder/list/list?status=waitpay')
  const tick = page.getByLabel(`选择订单 ${ticked?.order_no}`)
  await tick.check()
  await isClear(page)
  await tick.uncheck()
  await expect.poll(() => button('合并付款').count()).toBe(0)
  await tick.check()
  const tabs = await page.getByRole('tab').allInnerTexts()
  expect(tabs.map((text) => text.trim())).toEqual(['全部', '待付款', '待发货', '待收货', '待评价'])
  const card = page.getByRole('article').filter({ hasText: other?.order_no })
  await card.getByRole('button', { name: '支付', exact: true }).tap()
  // Paying from the card must ask for that order's amount alone. The match is exact, so 28.40
  // isn't found within a longer number such as 128.40.
  await page.getByText(((other?.money.pay_money ?? 0) / 100).toFixed(2), { exact: true }).waitFor()
  await page.getByRole('button', { name: '关闭', exact: true }).tap()
  expect(await tick.isChecked()).toBe(true)
  const pages = app.sentTo('/getAgentOrderList')
  await tab('全部').tap()
  // Orders are only ticked among those that wait for payment.
  for (const state of [/待发货|待收货|已完成/, '待付款'])
    await page.getByRole('article').filter({ hasText: state }).first().waitFor()
  expect(await page.getByRole('checkbox').count()).toBe(0)
  await button('查看详情').first().tap()
  await page.waitForURL(/detail/)
  await page.goBack()
  // The tabs stay in view above a long list.
  async function scrollDown() {
    await page.getByRole('article').last().scrollIntoViewIfNeeded()
    return pages.at(-1)?.page
  }
  await expect.poll(scrollDown).toBe('2')
  // The position is relative to the visible area, so a tab that had scrolled away with the list
  // would have a negative `y`.
  expect((await tab('待付款').boundingBox())?.y).toBeGreaterThanOrEqual(0)
  await tab('待付款').tap()
  await expect.poll(() => tick.isChecked()).toBe(false)
})
