/*
 * Drives the sales staff's screens in a browser, signed in as a salesman, a manager or the
 * national agent, and checks what they show and which requests they send. The tests share one
 * workbench, `app`, and some of them reach into the shop's own state to age orders or look up ids.
 * Where a screen needs fixed data, `answer` sets the reply for a path before the step that asks
 * for it. `sentTo` gives an array that goes on filling with the requests to a path, so it has to
 * be called before the action whose request matters. Results are polled or waited for, because
 * taps and replies take time.
 */
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { attributesOf } from '../shop/goods/description.ts'
import { isClear } from './support/clear.ts'
import { useWorkbench } from './support/workbench.ts'

const app = useWorkbench()
const { answer, button, field, open, pictures, shows } = app

const list = '/subcontractingPages/businessList/businessList'
/**
 * `exact` keeps a longer name that merely contains this one from matching.
 */
const card = (name: string) => app.page.getByRole('heading', { name, exact: true })
/**
 * This is a check in itself: the wait fails if the total never appears.
 */
const counted = (count: number) => app.page.getByText(`合计 ${count} 人`).waitFor()

test('a salesman filters the customers by district, and opens the orders of one', async () => {
  const { page } = app
  await app.openAs('linxiao', `${list}?level=3&salesman_id=15`)
  await card('安康连锁药房').waitFor()
  // Rows that scroll below the title don't shine through it.
  await page.locator('.screen').evaluate((screen) => screen.scrollTo(0, 300))
  // Read afresh at each poll, as the colour may only change some time after the scroll.
  const ground = () => page.locator('.title-bar').evaluate((bar) => getComputedStyle(bar).backgroundColor)
  await expect.poll(ground).toBe('rgb(255, 255, 255)')
  await app.button('筛选').tap()
  await app.field('省份').selectOption('浙江省')
  await app.field('城市').selectOption('杭州市')
  // A district has to be chosen here, or the change of province below would have nothing to clear.
  await app.field('区县').selectOption('西湖区')
  // A different province clears the city and the district.
  await app.field('省份').selectOption('江苏省')
  // A district that can't be chosen shows that the city is gone too, since the province alone is
  // set.
  await expect.poll(() => app.field('区县').isDisabled()).toBe(true)
  await app.field('省份').selectOption('浙江省')
  await app.field('城市').selectOption('杭州市')
  await app.field('区县').selectOption('拱墅区')
  await app.button('确定').tap()
  await counted(1)
  // Recording starts after the filter is applied. The earlier requests to this path would
  // otherwise be in the array, which must match as a whole, with one entry.
  const unordered = app.sentTo('/myTeamList')
  await page.getByRole('tab', { name: '未下单' }).tap()
  // This has to pass before the next tab is tapped, because that tab's request could make the
  // array longer than one.
  await expect.poll(() => unordered).toMatchObject([{ tab_state: '2' }])
  await page.getByRole('tab', { name: '已下单' }).tap()
  await app.button('订单列表').tap()
  const order = app.shop.state.orders.of(app.memberOf('kh107').member_id).at(-1)
  await page.getByText(order?.order_no ?? '').waitFor()
})

test('a customer who hasn’t ordered for too long leaves the salesman’s list, which only reloads once', async () => {
  const { page, shop } = app
  // This is the shop's own record and not a copy, so the last line of the test can see in it that
  // the tie to the salesman has gone.
  const customer = app.memberOf('kh110')
  // Moves every event of the customer's orders to the same moment, so many seconds ago. Event
  // times are in seconds, while `Date.now()` gives milliseconds. It runs in the test process, so
  // the page's fake clock doesn't affect it.
  const letPass = (seconds: number) => {
    for (const { events } of shop.state.orders.of(customer.member_id)) {
      for (const event of events) event.time = Math.floor(Date.now() / 1000) - seconds
    }
  }
  // 100 days of 86,400 seconds, which makes 8,640,000.
  const patience = 100 * 86_400
  // Leaves 300 seconds until the customer is released.
  letPass(patience - 300)
  // The clock must be in place before the screen opens, so that the countdown's timers run on it.
  await page.clock.install()
  // Counts from before the first load. `Number` turns a match into 1 and any other request into 0.
  let asked = 0
  page.on('request', (request) => (asked += Number(request.url().includes('myTeamList'))))
  await app.openAs('linxiao', `${list}?level=3&salesman_id=15`)
  await card(customer.nickname).waitFor()
  await page.getByText('客户长时间未下单，即将自动解绑').waitFor()
  // With 300 seconds left the timer starts at about 00:05:00, and has perhaps reached 00:04:5x by
  // the time it is read, so both minutes pass.
  await page
    .getByRole('timer')
    .getByText(/^0天00:0[45]:\d\d$/)
    .waitFor()
  // The fast-forward moves the time in the page only. The orders must therefore age on the shop's
  // side first, or the reload would still find the customer within the 100 days.
  letPass(patience)
  // 310 seconds go just beyond the 300 that were left.
  await page.clock.fastForward(310_000)
  await card(customer.nickname).waitFor({ state: 'detached' })
  // One request for opening the screen and one when the time ran out. A timer that kept on asking
  // after zero would raise the count.
  expect(asked).toBe(2)
  expect(customer.parent_id).toBeUndefined()
})

test('a manager gets through the team to the customers of a salesman', async () => {
  const { page } = app
  await open('heshuting', 'business/business')
  await page.getByRole('button', { name: '我的团队' }).tap()
  // Each tap goes one level down: first to the staff of this member of the team, then to the
  // customers of one of them.
  await card('赵明远').tap()
  await shows('上级：赵明远 客户数：3 销售订单')
  await card('林佳怡').tap()
  await card('东方大药房').waitFor()
  await page.getByText('我的客户', { exact: true }).waitFor()
  await counted(3)
  // The way back leaves the team at once.
  await page.goBack()
  // Two levels were opened below the team, yet a single step back has to reach the screen before
  // it.
  await expect.poll(app.address).toBe('business/business')
})

test('the national agent picks a customer for the goods list, and takes the choice back', async () => {
  const { page } = app
  await app.openAs('quanguo', '/pages/goods/list/list?showCar=false&showCommission=true&ifAllType=true')
  // The expected text is taken from the catalogue, so that it follows the goods when their data
  // changes.
  const { attr_specs, attr_validity } = attributesOf(mainSku(goodsNamed('布洛芬缓释胶囊')))
  await app.reads(`规格：${attr_specs} 效期：${attr_validity}`, page.getByRole('article').first())
  const asked = app.sentTo('/api/goodssku/goodsBreedPage')
  const { member_id } = app.memberOf('kh114')
  await app.button('请选择下单客户').tap()
  await page.getByPlaceholder('请输入客户姓名/账号/电话').fill('东方')
  const choice = page.getByRole('button', { name: '东方大药房' })
  await choice.tap()
  await app.button('确定').tap()
  // The id is a number in the shop but arrives as text in the request, hence the template string.
  await expect.poll(() => asked.at(-1)).toMatchObject({ member_id: `${member_id}` })
  // Matches the row only while it is marked as chosen, so tapping it also proves that the mark is
  // there.
  const chosen = page.getByRole('button', { name: '东方大药房', pressed: true })
  // The button that opened the choice now bears the customer's name.
  await app.button('东方大药房').tap()
  // A second tap on the chosen row takes the choice off, but only within the open sheet.
  await chosen.tap()
  // Without "确定", the choice stays.
  await page.goBack()
  await app.button('东方大药房').tap()
  // Finding the row still pressed proves that the removal before the way back was dropped.
  await chosen.tap()
  await app.button('确定').tap()
  await app.button('请选择下单客户').waitFor()
  // No customer is sent as an empty string.
  await expect.poll(() => asked.at(-1)).toMatchObject({ member_id: '' })
})

/**
 * One row that serves both customer lists. The salesman's list shows the last order time, and the
 * agent's the phone number and the salesman, so the row carries the fields of both.
 */
const customer = {
  member_id: 104,
  nickname: '济仁诊所',
  full_address: '浙江省-杭州市-西湖区',
  username: 'jiren',
  reg_time: '2026-06-15 10:32:03',
  member_label_name: '诊所',
  total_order_count: 25,
  total_order_money: '5345.38',
  last_order_time: '2026-12-01 09:05:00',
  mobile: '13800000104',
  salesman_name: '林晓',
  // Only a warning would show it.
  unbind_time: '2099-01-01 00:00:00',
}
/**
 * The beginning that both lists share; each adds its own ending in the table of the test.
 */
const person =
  '济仁诊所 所属区域：浙江省-杭州市-西湖区 客户账号：jiren 注册时间：2026-06-15 10:32:03 客户类型：诊所'

/**
 * The base of the other cart lines, which spread it and override what differs. The discount price
 * of 8.00 is the one to be shown, not 10.00. Among the offers, a `limit` of 0 shows no maximum,
 * while 4 adds "最多4个".
 */
const cartLine = {
  cart_id: 1,
  goods_name: '板蓝根颗粒',
  sku_image: 'upload/goods/板蓝根颗粒.jpg',
  price: '10.00',
  discount_price: '8.00',
  stock: '50',
  stock_name: '充足',
  num: 3,
  unit: '盒',
  min_buy: 2,
  promotion_label: 'seckill',
  promotion_type: 1,
  is_discount: 1,
  attr: { attr_factory: '示例药业', attr_specs: '10g×20袋', attr_validity: '2028-01' },
  get_free_goods: {
    goods_range: 2,
    getFreeGoods: [
      { count: 3, price: '1.90', num: 2, limit: 0, goods: { goods_name: '医用棉签' } },
      { count: 5, price: '9.90', num: 1, limit: 4, goods: { goods_name: '维生素C片' } },
    ],
  },
}
/**
 * Here the wholesale price of 6.00 must win over the inherited discount price. Without a
 * `stock_name` the number is shown, and it has to be 8 and not 20. Of the limit of 10, the
 * inherited 3 are in the cart, which leaves 7 to buy.
 */
const wholesaleLine = {
  ...cartLine,
  cart_id: 4,
  goods_name: '双黄连口服液',
  // Of this size, and of all sizes together.
  stock: 8,
  goods_stock: 20,
  stock_name: '',
  promotion_label: 'wholesale',
  promotion_info: { price_json: [{ num: 2, price: '6.00', limit_num: 10 }] },
  get_free_goods: null,
}
/**
 * The number of packages, 6, differs from the number of goods in each, 7, so that the expected
 * text would reveal a mix-up.
 */
const cartPackage = {
  cart_id: 2,
  bl_name: '感冒套餐',
  bl_price: '25.00',
  num: 6,
  bundlingGoods: [{ id: 1, sku_name: '蓝芩口服液', num: 7, promotion_price: '12.50', attr: cartLine.attr }],
}

/**
 * `member_id` and `salesman_id` differ on purpose of the checks: a link or request that uses one
 * for the other fails.
 */
const salesman = {
  member_id: 118,
  salesman_id: 18,
  level: 2,
  salesman_name: '赵明远',
  headimg: 'upload/head/赵明远.png',
  salesman_mobile: '13800000018',
  salesman_account: 'zhaomingyuan',
  region_name: '浙江省区',
  parent_salesman_name: '何淑婷',
  next_salesman_count: 2,
  member_count: 16,
}

test('a manager gets from a salesman in the team to the people and the work of this salesman', async () => {
  const { page } = app
  // This list shows the sales of the month from `order_money`; the agent's list further down reads
  // `total_order_money`.
  await answer('/myTeamList', { total: 1, data: [{ ...salesman, order_money: '433.90' }] })
  const asked = app.sentTo('/myTeamList')
  await open('heshuting', 'businessList/businessList?level=1&salesman_id=19')
  await shows(
    '赵明远 13800000018 ￥433.90 月销售额 账号：zhaomingyuan 区域：浙江省区 上级：何淑婷 下级业务员：2 销售订单',
  )
  await pictures('head/赵明远')
  await page.getByText('我的团队', { exact: true }).waitFor()
  await isClear(page)
  // Only customers can be filtered.
  expect(await button('筛选').count()).toBe(0)
  // Maps the label of each button to the address to which it must lead.
  await app.expectWays({
    销售订单: 'order/order?salesman=赵明远&salesman_id=18',
    数据统计: 'mydata/mydata?level=3&salesman_id=18',
    任务统计: 'businessMyTask/businessMyTask?level=3&salesman_id=18',
  })
  await page.getByRole('searchbox').fill('赵')
  await page.getByRole('heading', { name: '赵明远' }).tap()
  await expect.poll(app.address).toBe('businessList/businessList?level=2&member_id=118&salesman_id=18')
  await expect.poll(() => asked.at(-1)).toMatchObject({ type: '2', member_id: '118' })
  // The recording began before the screen was opened, so the first entry is the initial load with
  // its default order.
  expect(asked[0]).toMatchObject({ type: '2', sort: 'reg_time', order: 'desc' })
  // Exactly one request carries the word, so the list of the next salesman isn't searched with it
  // as well.
  expect(asked.filter(({ keyword }) => keyword === '赵')).toHaveLength(1)
})

// Both screens go through the same steps. The table holds what differs: the path, the text, the
// link to the orders, the fields that are sent besides the filter, and what is left of the search
// after a reset.
test.each([
  [
    'a salesman',
    {
      who: 'linxiao',
      screen: 'businessList/businessList?level=3&member_id=115&salesman_id=15',
      title: '我的客户',
      path: '/myTeamList',
      text: `${person} 下单数：25 下单总额：¥5345.38 最后下单时间：2026-12-01 09:05:00`,
      orders: '&salesman_id=15',
      // "重置" also empties the search.
      afterReset: undefined,
      fields: { type: '1', member_id: '115', tab_state: '1', sort: 'reg_time', order: 'desc' },
    },
  ],
  [
    'the national agent',
    {
      who: 'quanguo',
      screen: 'businessList/q_businessList?type=member',
      title: '客户数',
      path: '/getMemberCountList',
      text: `${person} 客户电话：13800000104 业务员：林晓 下单数：25 下单总额：￥5345.38`,
      orders: '',
      afterReset: '济仁',
      fields: {},
    },
  ],
] as const)('%s filters customers, and gets to what one of them does', async (_, list) => {
  const { page, shop } = app
  // A fixed day makes the chosen span predictable: it runs from 2025-03-05 to 2026-03-05.
  await page.clock.install({ time: '2026-03-05T09:00' })
  // The total is 31 although there is one row, which shows that the screen prints the shop's total
  // instead of counting rows.
  await answer(list.path, { total: 31, data: [customer] })
  const asked = app.sentTo(list.path)
  await open(list.who, list.screen)
  await shows(list.text)
  expect(await page.title()).toBe(list.title)
  await shows('合计 31 人')
  await isClear(page)
  await app.expectWays({
    购物车: 'businessList/cart?member_id=104',
    足迹: '/otherpages/member/footprint/footprint?member_id=104',
    订单列表: `/pages/order/list/list?ifAllType=true&member_id=104${list.orders}`,
  })
  const carts = app.sentTo('/cart/goodslists')
  // `goods_state` 0 moves the line to the invalid goods. There its `sku_name` is shown, and not
  // the `goods_name` that it inherits.
  const invalid = { ...cartLine, cart_id: 3, sku_name: '停售胶囊', goods_state: 0 }
  await answer('/cart/goodslists', [cartLine, wholesaleLine, invalid], { bundling: [cartPackage] })
  await button('购物车').tap()
  await shows('组合装-感冒套餐 ￥25.00 6 蓝芩口服液 x 7 厂家：示例药业')
  await shows('板蓝根颗粒 换购 秒杀 ￥8.00 厂家：示例药业 库存：充足 规格：10g×20袋 效期：2028-01 数量：3')
  // Both lines share these hints, since the wholesale line inherits the unit and the minimum of 2.
  const tips = '提示：本特价商品无限制数量 提示：当前起购量为2盒，必须为2的倍数购买！'
  const offers = '每满3盒 可加 1.90 换购 “医用棉签” x 2 每满5盒 可加 9.90 换购 “维生素C片” x 1 ,最多4个'
  await shows(`${tips} 换购活动：以下产品可任选2种 ${offers}`)
  await shows('双黄连口服液 阶梯 ￥6.00 厂家：示例药业 库存：8 规格')
  await shows(`${tips} 提示：限购活动您还可购买7盒`)
  await page.getByAltText('折扣').first().waitFor()
  await isClear(page)
  // Only the customer can remove them.
  await shows('失效商品1件 停售胶囊 ￥8.00 已失效')
  await pictures('goods/板蓝根颗粒')
  await page.getByPlaceholder('商品搜索').fill('板蓝根')
  await page.getByPlaceholder('商品搜索').press('Enter')
  // The array must have exactly two entries: one for opening the cart and one for the search.
  await expect
    .poll(() => carts)
    .toMatchObject([{ member_id: '104' }, { member_id: '104', keywords: '板蓝根' }])
  await page.goBack()

  await button('筛选').tap()
  await page.getByRole('combobox', { name: '客户类型' }).selectOption('连锁药店')
  await field('省份').selectOption('浙江省')
  await field('城市').selectOption('杭州市')
  await field('区县').selectOption('西湖区')
  await page.getByRole('textbox', { name: '业务员' }).fill('林')
  expect(await app.chooseSpan('开始时间', '结束时间')).toBe(2026)
  // Each field gets its own index, so a swapped pair would show in the request. The 0 also proves
  // that zero isn't taken for an empty field.
  for (const [index, name] of ['最少', '最多', '最低', '最高'].entries()) await field(name).fill(`${index}`)
  await button('确定').tap()
  await page.getByRole('searchbox').fill('济仁')
  // The districts were chosen by name, but the request has ids. This customer's address lies in
  // the same district and supplies them.
  const address = shop.state.addresses.defaultOf(104, 1)
  // The word is typed after the filter was confirmed, so the last request must combine the two.
  await expect
    .poll(() => asked.at(-1))
    .toMatchObject({
      ...list.fields,
      keyword: '济仁',
      member_label: '2',
      province_id: `${address?.province_id}`,
      city_id: `${address?.city_id}`,
      district_id: `${address?.district_id}`,
      salesman_name: '林',
      reg_start_date: '2025-03-05',
      reg_end_date: '2026-03-05',
      min_order_count: '0',
      max_order_count: '1',
      min_order_money: '2',
      max_order_money: '3',
    })
  // The pressed state tells the user that a filter is in use.
  await page.getByRole('button', { name: '筛选', pressed: true }).tap()
  // The drawer shows what the list is narrowed by.
  const drawer = page.getByRole('dialog')
  await app.reads(
    /^筛选条件 客户类型 .* 客户地区 .* 业务员 注册时间 2025-03-05 2026-03-05 下单数 下单总额 重置 确定$/,
    drawer,
  )
  // Reads the fields in the order in which they stand in the drawer. The dates aren't among these
  // values; the text above covers them.
  const chosen = () =>
    drawer.locator('select, input').evaluateAll((all) => all.map((each) => 'value' in each && each.value))
  const region = [address?.province_id, address?.city_id, address?.district_id].map(String)
  await expect.poll(chosen).toEqual(['2', ...region, '林', '0', '1', '2', '3'])
  await isClear(page, '.filter-drawer')
  await button('重置').tap()
  await button('确定').tap()
  // Accepts a field that is left out as well as an empty one.
  await expect.poll(() => asked.at(-1)?.salesman_name).toBeFalsy()
  await page.getByRole('button', { name: '筛选', pressed: false }).waitFor()
  expect(asked.at(-1)?.keyword).toBe(list.afterReset)
})

test('the national agent filters salesmen, and sees what each has sold', async () => {
  const { page } = app
  // The second row has no sales figure and an empty phone number, which must appear as ￥0.00 and
  // "暂无手机号".
  await answer('/salesmanList', {
    total: 9,
    data: [
      { ...salesman, level_name: '二级', total_order_count: 264, total_order_money: '40334.10' },
      { ...salesman, salesman_account: 'zhaomingyuan2', salesman_mobile: '' },
    ],
  })
  const asked = app.sentTo('/salesmanList')
  await open('quanguo', 'businessList/q_businessList?type=salesman')
  await expect.poll(() => page.title()).toBe('业务员')
  await shows(
    '赵明远 13800000018 ￥40334.10 总销售额 账号：zhaomingyuan 级别：二级 区域：浙江省区 上级：何淑婷 下级业务员：2 客户数：16 总订单数：264',
  )
  await shows('赵明远 暂无手机号 ￥0.00 总销售额 账号：zhaomingyuan2')
  await pictures('head/赵明远')
  await button('筛选').tap()
  await button('二级').tap()
  await page.getByRole('button', { name: '二级', pressed: true }).waitFor()
  await isClear(page, '.filter-drawer')
  await field('一级区域').selectOption('华东大区')
  await field('二级区域').selectOption('浙江省区')
  await field('三级区域').selectOption('杭州城西')
  // Here the sales come before the orders, so 0 and 1 are amounts and 2 and 3 are counts, the
  // other way round from the customers' filter.
  for (const [index, name] of ['最低销售额', '最高销售额', '最少订单', '最多订单'].entries())
    await field(name).fill(`${index}`)
  await button('确定').tap()
  await page.getByRole('searchbox').fill('赵')
  // In this list the search word is sent as `salesman_name`, and the three regions as their ids.
  await expect
    .poll(() => asked.at(-1))
    .toMatchObject({
      salesman_name: '赵',
      level: '2',
      first_id: '1',
      second_id: '11',
      region_id: '111',
      min_order_money: '0',
      max_order_money: '1',
      min_order_count: '2',
      max_order_count: '3',
    })
})

test('the national agent follows the sales regions down to their salesmen', async () => {
  const { page } = app
  const asked = app.sentTo('/getRegionList')
  // Each reply has to be set before the tap that asks for it. An amount given as text is shown
  // with ￥, while the number 0 appears bare.
  await answer('/getRegionList', [
    {
      region_id: 1,
      level: 1,
      name: '华东大区',
      total_money: '43712.46',
      salesman_count: 6,
      member_count: 19,
    },
  ])
  await open('quanguo', 'region/region')
  await shows('华东大区 总销售额：￥43712.46 业务员：6 客户数：19')
  await answer('/getRegionList', [
    { region_id: 11, level: 2, name: '浙江省区', total_money: 0, salesman_count: 3, member_count: 16 },
  ])
  await page.getByRole('button', { name: '华东大区' }).tap()
  await shows('华东大区 总销售额：￥43712.46 业务员：6 客户数：19 浙江省区 总销售额：0 业务员：3 客户数：16')
  await answer('/getRegionList', [
    { region_id: 111, level: 3, name: '杭州城西', total_money: '9.50', salesman_count: 1, member_count: 13 },
  ])
  await page.getByRole('button', { name: '浙江省区' }).tap()
  await shows('客户数：16 杭州城西 总销售额：￥9.50 业务员：1 客户数：13')
  await isClear(page)
  // A region of the third level asks for nothing when tapped; the list of requests at the end has
  // no entry for it.
  await page.getByText('杭州城西').tap()
  await page.getByText('杭州城西').waitFor({ state: 'detached' })
  await answer('/getRegionList', [])
  // The reply is empty now, so the region has nothing to unfold and the user gets a message
  // instead.
  await page.getByRole('button', { name: '浙江省区' }).tap()
  await app.told('选择区域没有子级区域!')
  // This region is still unfolded, so the tap folds it up without a request.
  await page.getByRole('button', { name: '华东大区' }).tap()
  await page.getByText('浙江省区').waitFor({ state: 'detached' })
  await answer('/getRegionList', [{ region_id: 2, level: 1, name: '西南大区', total_money: 0 }])
  await app.pullDown()
  await shows('西南大区 总销售额：0')
  // Five requests in all: the first load, two steps down, the step that found nothing, and the
  // reload. `level` is that of the regions asked for, one below the tapped region, and both fields
  // are empty for the top.
  expect(asked).toMatchObject([
    { level: '', region_id: '' },
    { level: '2', region_id: '1' },
    { level: '3', region_id: '11' },
    { level: '3', region_id: '11' },
    { level: '', region_id: '' },
  ])
})
