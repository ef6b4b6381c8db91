/*
 * Drives the task, reward, commission and statistics screens of salesmen in a browser, mostly with
 * prepared answers in place of the shop's. A test sets the answers and the clock, opens a screen
 * with a login, and compares both the visible text and the fields of the requests that were sent.
 * The lists from `sentTo` are taken before the step that sends the requests and fill up
 * afterwards, so their place in a test matters. The app is shared by the tests here.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { salesmanIdOf } from '../shop/staff/staff.ts'
import { isClear } from './support/clear.ts'
import { useWorkbench } from './support/workbench.ts'

const app = useWorkbench()
const { answer, button, field, open, pictures, shows } = app

/**
 * The same attributes stand under `attr` in the lists and under `goods_attr_format` in the details
 * of a task.
 */
const attr = { attr_factory: '示例药业', attr_specs: '10g×20袋', attr_validity: '2028-01' }
const goods_image = 'upload/goods/板蓝根颗粒.jpg'
const goods = { goods_id: 7, goods_name: '板蓝根颗粒', goods_image, goods_label: 'OTC', attr }

test('a manager gets from the tasks of a salesman in a month to the orders and customers behind them', async () => {
  const { page } = app
  // The tiles add a percentage that isn't in the answer: 30.50 of 61.00 is 50, 3 of 10 is 30 and 8
  // of 20 is 40.
  await answer('/salesmanCentre', {
    month_sales: { task_id: 1, type_name: '月销售总额任务', fulfil_num: '30.50', value: '61.00' },
    month_extension: { task_id: 2, type_name: '月度客户扩展', fulfil_num: '3', value: '10' },
    month_order: { task_id: 3, type_name: '月度订单', fulfil_num: '8', value: '20' },
  })
  // The figures differ on purpose of telling them apart on the screen: the order counts 3 and
  // costs 7.30, while its one line counts 2 and costs 4.80, which isn't 2 x 2.50 either.
  const order = { nickname: '济仁诊所', order_no: 'DD001', created_at: '2026-12-01 09:05:00', num: 3 }
  await answer('/salesmanTaskOrder', {
    data: [
      {
        ...order,
        real_goods_money: '7.30',
        salesmanOrder: [{ ...goods, price: '2.50', num: 2, real_goods_money: '4.80' }],
      },
    ],
  })
  // The two customers differ in level: level 2 is shown as VIP2, but level 1 gets no mark between
  // the name and the type.
  await answer('/salesmanCustomer', {
    data: [
      {
        username: 'jiren',
        member_level_name: '金牌',
        member_level: 2,
        member_label_name: '诊所',
        reg_time: '2026-12-01 09:05:00',
      },
      { username: 'kangning', member_level_name: '普通', member_level: 1, member_label_name: '单体药店' },
    ],
  })
  // Gives goods 7 and 8 in the same task 4. Their labels differ, which the check of the colours
  // below relies on.
  await answer('/salesmanTaskGoodsList', {
    // A task can be for several goods.
    data: ['板蓝根颗粒', '蓝芩口服液'].map((goods_name, index) => ({
      ...goods,
      goods_id: 7 + index,
      goods_name,
      goods_label: index ? '处方药' : 'OTC',
      task_id: 4,
      name: '中成药推广',
      fulfil_num: '5',
      value: '20',
    })),
  })
  await answer('/salesmanTaskGoodsDetail', {
    // An order can have several lines of the goods.
    data: [
      { ...order, unit: '盒', price: '2.50', real_goods_money: '7.30' },
      { ...order, unit: '盒', price: '2.40', real_goods_money: '7.20' },
    ],
  })

  // Taken before the screen opens, so that the first request for the present month is in the list,
  // too.
  const centre = app.sentTo('/salesmanCentre')
  // In UTC it is still February.
  await page.clock.install({ time: '2026-03-01T00:30' })
  // Changes the member in the shop before the login, so that the picture is there when the screen
  // loads.
  app.memberOf('zhaomingyuan').headimg = 'upload/head/赵明远.png'
  await open('heshuting', 'businessList/businessList?level=1')
  await button('任务统计').first().tap()
  await shows('他的任务 赵明远 上级：何淑婷')
  await pictures('head/赵明远')
  expect(app.address()).toBe('businessMyTask/businessMyTask?level=3&salesman_id=918')
  await button('2026年03月').tap()
  // Only the year changes. The month stays at March, which gives 2025-03.
  await app.pickYear('月份', 2025)
  await button('2025年03月').waitFor()
  const asked = { salesman_id: '918', time: '2025-03' }
  await expect.poll(() => centre).toMatchObject([{ salesman_id: '918', time: '2026-03' }, asked])

  // `shows` drops all white space, so the spaces in these texts are only for reading. The rest
  // must stand on the screen in this order with nothing in between, and ￥ and ¥ count as different
  // characters.
  const medicine = '板蓝根颗粒 OTC 厂家：示例药业 规格：10g×20袋 效期：2028-01'
  const facts = '订单编号 DD001 订单时间 2026-12-01 09:05:00'
  const sales = `济仁诊所 ${medicine} 单价：￥2.50 x2 支付金额 ￥4.80 总数量 3 商品总价 ¥7.30 ${facts}`
  // Each entry has the whole text of a tile, the path it asks, the field that tells it from the
  // other tiles, and the text of the screen it opens. The first and the third share a path and an
  // answer, and differ only in `task_id`.
  for (const [tile, path, fields, text] of [
    ['月销售总额任务 ¥30.50/¥61.00 50', '/salesmanTaskOrder', { task_id: '1' }, sales],
    [
      '月度客户扩展 3/10 30',
      '/salesmanCustomer',
      { task_id: '2' },
      'jiren VIP2 客户类型 诊所 注册时间 2026-12-01 09:05:00 kangning 客户类型 单体药店',
    ],
    ['月度订单 8/20 40', '/salesmanTaskOrder', { task_id: '3' }, sales],
    [
      '月度单品销售任务 查看详情',
      '/salesmanTaskGoodsList',
      { type: '2' },
      '中成药推广 5/20 板蓝根颗粒 OTC 中成药推广 5/20 蓝芩口服液',
    ],
  ] as const) {
    // Has to be taken anew for each tile. `toMatchObject` also compares the length of arrays, so a
    // list that went on from the first tile would hold two requests to "/salesmanTaskOrder" at the
    // third.
    const sent = app.sentTo(path)
    await button(tile).tap()
    await shows(text)
    if (text.includes(medicine)) await pictures('goods/板蓝根颗粒')
    await isClear(page)
    expect(sent).toMatchObject([{ ...asked, ...fields }])
    // The last screen stays open, because the checks after the loop go on from its list of goods.
    if (path !== '/salesmanTaskGoodsList') await page.goBack()
  }
  // The colours of the labels tell prescription drugs from the others.
  const colours = await page
    .locator('.drug-label')
    .evaluateAll((labels) => labels.map((label) => getComputedStyle(label).color))
  expect(new Set(colours).size).toBe(2)
  // Taken after the request with type 2, so only the one that the tab sends is expected here. It
  // must keep the salesman and the month.
  const lists = app.sentTo('/salesmanTaskGoodsList')
  await page.getByRole('tab', { name: '单品销售量' }).tap()
  await expect.poll(() => lists).toMatchObject([{ ...asked, type: '3' }])
  const details = app.sentTo('/salesmanTaskGoodsDetail')
  await button('板蓝根颗粒').tap()
  await shows(`${medicine} 订单列表 济仁诊所 ${facts} 订单数量 3盒 商品单价 ¥2.50 商品总价 ¥7.30`)
  // The second line of the same order has its own price and total, and repeats the facts of the
  // order.
  await shows(`${facts} 订单数量 3盒 商品单价 ¥2.40 商品总价 ¥7.20`)
  await isClear(page)
  await pictures('goods/板蓝根颗粒')
  expect(details).toMatchObject([{ goods_id: '7', task_id: '4' }])
})

test('the national agent finds the tasks of all salesmen, and how far each salesman is', async () => {
  const { page } = app
  // `chooseSpan` picks the years 2025 and 2026 and leaves month and day alone, so the days
  // expected below depend on this date.
  await page.clock.install({ time: '2026-03-05T09:00' })
  // The screens show `updated_at` as the term of the task: the list as 2026-12-01, the details
  // only as 2026-12.
  const task = {
    task_id: 4,
    name: '板蓝根颗粒推广',
    type_name: '月度单品销售额',
    updated_at: '2026-12-01',
    created_at: '2026-11-28 09:00:00',
    reward_amount: '50.50',
  }
  await answer('/getSalesmanTask', { task_count: 9, end_count: 7, unfinished_count: 2, data: [task] })
  // `answer` compares the end of a path, so the answer for "/getSalesmanTask" doesn't catch this
  // longer one.
  await answer('/getSalesmanTaskDetail', {
    ...task,
    goods: { goods_name: '板蓝根颗粒', goods_image, goods_erp_spid: 'SP7', goods_attr_format: attr },
    salesman: [
      { salesman_name: '林晓', value: '20', fulfil_num: '5' },
      // Large figures need room, too.
      { salesman_name: '欧阳明月', value: '1234567.89', fulfil_num: '1234567.89' },
    ],
  })
  const asked = app.sentTo('/getSalesmanTask')
  await open('quanguo', 'businessMyTask/q_businessMyTask')
  await shows('任务数： 9个 已完成： 7个 未完成： 2个')
  const created = '创建时间： 2026-11-28 09:00:00 完成奖励： ¥50.50'
  await shows(`任务名称： 板蓝根颗粒推广 任务类型： 月度单品销售额 任务期限： 2026-12-01 ${created}`)
  // Playwright asks the route that was added last first, so this answer replaces the earlier one.
  // The new counts can only show if pulling down really loads again.
  await answer('/getSalesmanTask', { task_count: 10, end_count: 7, unfinished_count: 3, data: [task] })
  await app.pullDown()
  await shows('任务数： 10个 已完成： 7个 未完成： 3个')
  await page.getByText('加载中').waitFor({ state: 'detached' })
  await app.chooseSpan('开始时间', '结束时间')
  await button('月销售总额任务').tap()
  await page.getByRole('button', { name: '月销售总额任务', pressed: true }).waitFor()
  const weight = (part: Locator) => part.evaluate((text) => Number(getComputedStyle(text).fontWeight))
  expect(await weight(button('月销售总额任务'))).toBeGreaterThan(await weight(button('全部')))
  await isClear(page)
  // The chosen type takes the place of "更多".
  const chosen = page.locator('.type-filter__more span')
  // These options stand for the types 2, 3, 4, 5 and the empty one in the requests. Type 1 was
  // chosen with the button before.
  for (const type of ['月度单品销售额', '月度单品销售数量', '月度客户扩展', '月度订单', '全部']) {
    await field('更多类型').selectOption(type)
    await expect.poll(() => chosen.innerText()).toBe(type === '全部' ? '更多' : type)
    // The regular weight is back once no type is chosen, so the filter doesn't look active.
    expect(await weight(chosen)).toBe(type === '全部' ? 400 : 600)
  }
  const days = { start_time: '2025-03-05', end_time: '2026-03-05' }
  // Nine requests in all: the first load, the pull, one for the chosen span, then one for each of
  // the six choices of a type. The span takes two pickers but may cause only one request, since
  // none is expected with just a start.
  await expect
    .poll(() => asked)
    .toMatchObject([
      { start_time: '', end_time: '', type: '' },
      { start_time: '', end_time: '', type: '' },
      ...['', '1', '2', '3', '4', '5', ''].map((type) => ({ ...days, type })),
    ])

  const details = app.sentTo('/getSalesmanTaskDetail')
  await page.getByRole('button', { name: '板蓝根颗粒推广' }).tap()
  await shows(`任务名称： 板蓝根颗粒推广 任务类型: 月度单品销售额 任务期限： 2026-12 ${created}`)
  await shows('板蓝根颗粒 厂家： 示例药业 规格： 10g×20袋 效期： 2028-01 ERPID： SP7')
  await pictures('goods/板蓝根颗粒')
  await shows('林晓 任务量：20 完成量：5')
  await isClear(page)
  expect(details).toMatchObject([{ task_id: '4' }])
})

test('a salesman sees the current tasks, and a manager the rewards for those of an earlier month', async () => {
  await answer('/rewardList', {
    data: [
      {
        id: 1,
        name: '12月订单',
        task_type_name: '月度订单',
        task_time: '2026-12',
        created_at: '2026-11-28 09:00:00',
        money: '50.50',
      },
    ],
  })
  app.memberOf('linxiao').headimg = 'upload/head/林晓.png'
  const refusal = { kind: 'refuse', message: '任务正在统计', times: 1 } as const
  // This screen gets its data from the shop itself. One refusal makes the first load fail, and the
  // tap on "重试" must then succeed.
  app.shop.state.faults.set('/staff/api/salesman/salesmancentre', refusal)
  await open('linxiao', 'businessMyTask/businessMyTask')
  await button('重试').tap()
  await shows('我的任务 林晓 上级：赵明远 任务概况')
  await button('月度单品销售任务 查看详情').waitFor()
  await pictures('head/林晓')
  // Goes back after each way, so the tiles are on the screen again for the next tap.
  await app.expectWays({ 查看数据统计: 'echarts/echarts' })
  const orders = app.sentTo('/salesmanTaskOrder')
  await app.page.getByRole('button', { name: '月度订单' }).tap()
  // Swedish dates are written like 2026-03-05, so the first seven characters are the month,
  // 2026-03. No clock is installed in this test, so it is the real month.
  const time = new Date().toLocaleDateString('sv').slice(0, 7)
  await expect.poll(() => orders).toMatchObject([{ salesman_id: '915', time }])

  const asked = app.sentTo('/rewardList')
  await open('heshuting', 'awardList/awardList?salesman_id=15&month=2026-12')
  await shows(
    '12月订单 任务类型： 月度订单 任务期限： 2026-12 下发时间： 2026-11-28 09:00:00 +￥50.50 奖励金额',
  )
  expect(asked).toMatchObject([{ salesman_id: '15', month: '2026-12' }])
  await isClear(app.page)
})

test('the tasks of a salesman lead a manager to the orders of this salesman, even after a reload', async () => {
  const { page, shop } = app
  const salesman_id = salesmanIdOf(app.memberOf('linjiayi'))
  // On the first of a month there may be no order yet.
  const order = shop.state.orders.all.findLast(({ buyer }) => buyer.nickname === '东方大药房')
  // Moves all events of the order to the present, in whole seconds, so that it belongs to the
  // current month.
  for (const event of order?.events ?? []) event.time = Math.floor(Date.now() / 1000)
  await page.addInitScript(
    (salesman) => {
      // An init script runs at every load, also after a reload. The condition keeps it from
      // writing the salesman again once the session storage holds something, so the reloads below
      // test what the app itself has kept.
      if (!sessionStorage.length) localStorage.setItem('lin_salesman_info', JSON.stringify(salesman))
    },
    { salesman_id, salesman_name: '林佳怡' },
  )
  await open('heshuting', `businessMyTask/businessMyTask?salesman_id=${salesman_id}`)
  await page.getByText('林佳怡').waitFor()
  await page.reload()
  await page.getByText('林佳怡').waitFor()

  const asked = app.sentTo('/staff/api/Salesman/salesmanTaskOrder')
  await page.getByRole('button', { name: '月度订单' }).tap()
  await page.getByText('东方大药房').first().waitFor()
  await page.reload()
  await page.getByText('东方大药房').first().waitFor()
  // One request from before the reload and one from after it. Both must name the salesman, or the
  // manager would get other orders.
  expect(asked).toMatchObject([{ salesman_id: `${salesman_id}` }, { salesman_id: `${salesman_id}` }])
  // Orders of this customer must not be in the list.
  await expect.poll(() => page.getByText('康宁大药房').count()).toBe(0)
})

test('the national agent gets from the totals of chosen days to the rewards or the orders behind them', async () => {
  const { page } = app
  await page.clock.install({ time: '2026-03-05T09:00' })
  const days = { start_time: '2025-03-05', end_time: '2026-03-05' }
  const total = {
    salesman_id: 15,
    salesman_name: '林晓',
    salesman_account: 'linxiao',
    level_name: '三级',
    parent_salesman_name: '赵明远',
    region_name: '杭州城西',
  }
  await answer('/getSalesmanRewardCount', {
    data: [{ ...total, total_money: '80.00' }],
    total_reward: '90.50',
  })
  // The second salesman lacks most fields, and the screen writes "无" for each of them. The totals
  // aren't the sums of the rows here or above, so they must come from the answer.
  await answer('/getSalesmanCommissionCount', {
    data: [
      { ...total, total_money: '737.09' },
      { salesman_id: 16, salesman_name: '陈新', total_money: '0.00' },
    ],
    total_reward: '0',
    total_commission: '1614.57',
  })
  const row = '林晓 业务员账号：linxiao 级别：三级 上级业务员：赵明远 所属区域：杭州城西'
  // Taken once for both rounds of the loop. Only the commission round ends at the orders, so a
  // single request is expected after it.
  const orders = app.sentTo('/getNationalAgencyPage')
  for (const [type, path, sum, money, way] of [
    ['reward', 'Reward', '奖励统计 奖励总计：￥90.50', '奖励：80.00', 'awardList/awardList?salesman_id=15'],
    [
      'commission',
      'Commission',
      '提成统计 提成总计：￥1614.57',
      '提成：737.09 陈新 业务员账号：无 级别：无 上级业务员：无 所属区域：无 提成：0.00',
      'order/q_order?salesman_name=林晓&needTime=true',
    ],
  ] as const) {
    const asked = app.sentTo(`/getSalesman${path}Count`)
    await open('quanguo', `statistics/statistics?type=${type}`)
    await shows(sum)
    await shows(`${row} ${money}`)
    await isClear(page)
    // The last year on offer is the present one, so no later year can be chosen.
    expect(await app.chooseSpan('开始时间', '结束时间')).toBe(2026)
    // The first load and the one for the span must both have been sent before the answer changes,
    // or the second would already get the new one.
    await expect.poll(() => asked.length).toBe(2)
    // This answer has no `total_commission`, so the commission screen is expected to show
    // `total_reward` in its place.
    await answer(`/getSalesman${path}Count`, { data: [total], total_reward: '7.50' })
    await page.getByRole('searchbox').fill('林')
    await expect.poll(() => asked).toMatchObject([{ start_time: '' }, days, { ...days, keyword: '林' }])
    await shows('总计：￥7.50')
    await page.getByRole('button', { name: '林晓' }).tap()
    await expect.poll(app.address).toBe(way)
  }
  // The address only has the name and `needTime=true`. The chosen days must still reach the
  // request, under the names `create_time` and `end_time`.
  await expect
    .poll(() => orders)
    .toMatchObject([{ salesman_name: '林晓', create_time: days.start_time, end_time: days.end_time }])
  // From there, the agent gets to the orders of everybody.
  await button('筛选').tap()
  await expect.poll(() => page.getByPlaceholder('请输入业务员姓名').inputValue()).toBe('林晓')
  await button('重置').tap()
  await button('确定').tap()
  // The reset must clear the days as well as the name, and the list loads again only after "确定"
  // confirms it.
  await expect.poll(() => orders.at(-1)).toMatchObject({ salesman_name: '', create_time: '' })
})

test('managers see what each level earns with goods, but only the first level and the national agent see the first', async () => {
  const region = {
    first_name: '华东大区',
    second_name: '浙江省区',
    region_name: '杭州城西',
    one_commission: '1%',
    two_commission: '2%',
    three_commission: '3%',
  }
  // The second one has no regions below it.
  const regions = [region, { ...region, region_name: '', three_commission: '' }]
  // Both paths give the same data, so a difference between the logins comes from the screen. It
  // has to leave out the first region and its 1% for level 2, though the answer contains them.
  await answer('/getGoodsCommission', { data: regions })
  await answer('/getCommissionList', { data: regions })
  const all =
    '区域名称：华东大区 / 浙江省区 / 杭州城西 提成比例（金额）：1% 2% 3% 区域名称：华东大区 / 浙江省区 提成比例（金额）：1% 2%'
  // The parameter in the address goes with the login: a level for managers, and `ifAllType` for
  // the national agent, whose screen asks a different path.
  for (const [who, parameter, path, text] of [
    ['heshuting', 'level=1', '/getGoodsCommission', all],
    [
      'zhaomingyuan',
      'level=2',
      '/getGoodsCommission',
      '区域名称：浙江省区 / 杭州城西 提成比例（金额）：2% 3% 区域名称：浙江省区 提成比例（金额）：2%',
    ],
    ['quanguo', 'ifAllType=true', '/getCommissionList', all],
  ] as const) {
    const asked = app.sentTo(path)
    await open(who, `commission/commission?goodsId=7&title=板蓝根颗粒&${parameter}`)
    await app.page.getByRole('heading', { name: '板蓝根颗粒' }).waitFor()
    await shows(text)
    // The share of each level is on a line of its own.
    expect(await app.page.getByText('3%').innerText()).toMatch(/2%\n3%$/)
    await isClear(app.page)
    // Opening the screen asks for type 0, and the three choices ask for 1, 2 and 3, which makes
    // the four requests expected below.
    for (const kind of ['秒杀提成', '特价提成', '组合提成']) await field('提成类型').selectOption(kind)
    await expect
      .poll(() => asked)
      .toMatchObject(['0', '1', '2', '3'].map((promotion_type) => ({ goods_id: '7', promotion_type })))
  }
})
