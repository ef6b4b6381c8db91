/*
 * Follows the sales-controlled zones from both sides: managers and distributors add customers,
 * read figures and pay for orders, while customers and visitors look through the goods. Users are
 * logged in with app.openAs, and what they do is checked on the screen, in the recorded requests
 * or in the shop's own state. Some tests also change that state directly, to bring about a refusal
 * or an order paid by someone else. Expected names, prices and sort orders rest on the shop's
 * sample catalogue and members, so changing those can break tests here.
 */
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { attributesOf } from '../shop/goods/description.ts'
import { useApp } from './support/app.ts'
import { areClear } from './support/clear.ts'

const app = useApp()

const managed = '/tosubcontract/membersalControl'
/**
 * Takes the first card that contains the text. The text should therefore belong to one card only,
 * such as a name or the number of an order.
 */
const card = (text: string) => app.page.getByRole('article').filter({ hasText: text }).first()
/**
 * The name has to match exactly. Otherwise "管理" would also find "人员管理", as Playwright looks for
 * parts of names by default.
 */
const tap = (text: string, name: string) => card(text).getByRole('button', { name, exact: true }).tap()

test('a manager opens a zone to a customer, who finds its goods', async () => {
  const { page, shop } = app
  const { addresses, distribution } = shop.state
  await app.openAs('linxiao', `${managed}/index/index`)
  await card('诊所常备专区').locator('img[src*="签约专供_阿莫西林胶囊"]').waitFor()
  await tap('诊所常备专区', '人员管理')
  await card('待签约客户').getByText('签约前可先试用一个季度').waitFor()
  // Polled, because the cards of the former screen may still be there for a moment.
  await expect.poll(() => page.getByRole('article').count()).toBe(2)
  await tap('待签约客户', '管理')
  const team = app.sentTo('/fenxiao/api/fenxiao/team')
  await app.button('立即添加').tap()
  /** A distributor's row has the day of the approval, any other that of the registration. */
  async function hasFacts(username: string) {
    const customer = app.memberOf(username)
    const time = distribution.of(customer)?.since ?? customer.reg_time
    const row = card(customer.nickname)
    await row.getByText(addresses.defaultOf(customer.member_id, 1)?.full_address ?? '').waitFor()
    // The shop counts in seconds and Date in milliseconds. The Swedish format writes a day as
    // 2026-03-05, as the row does.
    await row.getByText(new Date(time * 1000).toLocaleDateString('sv'), { exact: true }).waitFor()
  }
  await hasFacts('kangning')
  await hasFacts('kh106')
  expect(team[0]).toMatchObject({ level: '0' })
  await page.getByPlaceholder('请输入需要查询的成员').fill('康宁')
  // The customer who doesn't match has to go first. Until then the old list is still there, and
  // the next check would pass without a search.
  await app.button('添加 济仁诊所').waitFor({ state: 'detached' })
  await hasFacts('kangning')
  // Its branch is found, too.
  expect(await page.getByRole('button', { name: /^添加/ }).count()).toBe(2)
  await page.getByPlaceholder('请输入需要查询的成员').fill('')
  await app.button('添加 济仁诊所').waitFor()
  await app.button('添加 康宁大药房').tap()
  await app.button('删除 康宁大药房').waitFor()

  await page.goBack()
  // The customer was added on the screen before, so a second try from this one must be turned down
  // and not make a double entry.
  await app.button('添加 康宁大药房').tap()
  await app.told('该客户已在客户组中')
  await page.getByPlaceholder('请输入需要查询的成员').fill('济仁')
  await app.button('添加 济仁诊所').tap()
  await app.button('删除 济仁诊所').tap()
  // Cancelling leaves the customer in place, which the next tap on the same button relies on.
  await app.button('取消').tap()
  // Refuses one request and then lets the next through. The loop needs both: after the refusal the
  // customer must still be in the list, so that the second round can delete them.
  shop.state.faults.set('/salecontrol/api/salecontrol/deletesalemember', { kind: 'refuse', times: 1 })
  for (const isRefused of [true, false]) {
    await app.button('删除 济仁诊所').tap()
    await app.button('确定').tap()
    if (isRefused) await app.told('系统繁忙，请稍后再试')
  }
  await app.button('删除 济仁诊所').waitFor({ state: 'detached' })
  await card('康宁大药房').getByText('kangning').waitFor()

  await app.openAs('kangning', '/tosubcontract/salControl/index/index')
  const asked = app.sentTo('/api/goodssku/pagecomponents')
  await page.getByRole('button', { name: '诊所常备专区' }).tap()
  const goods = page.locator('.zone-goods')
  await expect.poll(() => goods.count()).toBe(5)
  // The shop is asked for these goods by id, joined with commas in just this order.
  const ids = ['阿莫西林胶囊', '布洛芬缓释胶囊', '左氧氟沙星片', '头孢克肟分散片', '氯雷他定片']
  expect(asked[0]).toMatchObject({
    sale_control: '2',
    goods_id_arr: ids.map((name) => goodsNamed(name).goods_id).join(),
  })
  await app.button('价格').tap()
  await expect.poll(() => goods.first().innerText()).toContain('阿莫西林胶囊')
  const words = page.getByPlaceholder('请输入您要搜索的商品')
  await words.fill('胶囊')
  await words.press('Enter')
  // Of the five goods, only 阿莫西林胶囊 and 布洛芬缓释胶囊 have "胶囊" in their names.
  await expect.poll(() => goods.count()).toBe(2)
  await words.fill('')
  await words.press('Enter')
  await expect.poll(() => goods.count()).toBe(5)
  await app.button('筛选').tap()
  // A highest price of 0 counts as none given: the app asks for one, and the drawer stays open for
  // the next entry.
  await page.getByPlaceholder('最高价').fill('0')
  await app.button('确定').tap()
  await app.told('请输入最高价')
  await page.getByPlaceholder('最高价').fill('10')
  await app.button('确定').tap()
  await expect.poll(() => goods.count()).toBeLessThan(5)
  expect(asked.at(-1)).toMatchObject({ sale_control: '2', max_price: '10' })
  await page.getByText('阿莫西林胶囊').tap()
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('阿莫西林胶囊')).sku_id}`)
})

test('the goods of a zone have the customer’s price, and can be sorted by sales and filtered', async () => {
  const { page } = app
  // Alters only the answer on its way to the app. The shop itself goes on sorting and filtering by
  // its own prices. Goods without an entry here keep what they have.
  await app.changeAnswer('/api/goodssku/pagecomponents', ({ data }) => {
    const prices: Partial<Record<string, object>> = {
      碘伏消毒液: { market_price: '12.50', price: '11.00', discount_price: '10.40', member_price: '9.30' },
      // The shop doesn't know what it usually costs.
      健胃消食片: { market_price: '0.00', price: '8.40' },
    }
    for (const goods of data.list) Object.assign(goods, prices[goods.goods_name])
  })
  // Visitors can look at this zone, and get back to it after the login.
  await page.goto('/tosubcontract/salControl/index/index')
  await page.getByRole('button', { name: '新客体验专区' }).tap()
  await page.getByRole('button', { name: /碘伏消毒液.*￥登录可见/ }).tap()
  await app.button('立即登录').tap()
  // The address to come back to is itself encoded, so "=" still reads "%3D" after searchParams has
  // decoded the parameter once.
  await page.waitForURL((url) => url.searchParams.get('back')?.includes('sale_control%3D4') === true)

  await app.openAs('kangning', '/controlSales/goodsPage/index')
  await page.getByRole('button', { name: '新客体验专区 所有客户均可采购' }).tap()
  await page.waitForURL('**/pages/goods/list/list?controlSales_id=4')

  await page.goto('/tosubcontract/salControl/index/index')
  const asked = app.sentTo('/api/goodssku/pagecomponents')
  await page.getByRole('button', { name: '新客体验专区' }).tap()
  const names = () => page.locator('.zone-goods strong').allInnerTexts()
  await expect.poll(names).toEqual(['双黄连口服液', '健胃消食片', '碘伏消毒液'])
  const own = page.getByRole('button', { name: /碘伏消毒液/ })
  // Of the four prices, two are shown: the market price, and the member price in place of 11.00
  // and 10.40.
  expect((await own.innerText()).match(/￥\S+/g)).toEqual(['￥12.50', '￥9.30'])
  await app.reads('健胃消食片 ￥8.40 ￥', page.getByRole('button', { name: /健胃消食片/ }))
  await own.getByAltText('会员价').waitFor()
  await app.seesPictures()
  const { attr_factory, attr_specs, attr_validity } = attributesOf(mainSku(goodsNamed('碘伏消毒液')))
  await app.reads(`碘伏消毒液 ￥12.50 ￥9.30 ${attr_factory} 规格：${attr_specs} 效期：${attr_validity}`, own)
  // The first tap on the price sorts upwards, the second downwards, so the second list is the
  // first one reversed.
  for (const expected of [
    ['健胃消食片', '碘伏消毒液', '双黄连口服液'],
    ['双黄连口服液', '碘伏消毒液', '健胃消食片'],
  ]) {
    await app.button('价格').tap()
    await expect.poll(names).toEqual(expected)
  }
  await app.button('筛选').tap()
  await page.getByPlaceholder('最低价').fill('9')
  await app.button('确定').tap()
  // 碘伏消毒液 is missing although it shows 9.30, because the shop filters by its own price and not by
  // the one put into the answer above.
  await expect.poll(names).toEqual(['双黄连口服液'])
  await app.button('筛选').tap()
  await app.button('重置').tap()
  await app.button('确定').tap()
  // The left edge of the second card tells the layouts apart: beyond 180 pixels it stands beside
  // the first card, below that under it.
  const second = async () => (await page.locator('.zone-goods').nth(1).boundingBox())?.x
  await app.button('双列显示').tap()
  await expect.poll(second).toBeGreaterThan(180)
  await app.button('单列显示').tap()
  await expect.poll(second).toBeLessThan(180)
  await app.button('销量').tap()
  // Unlike the price, sales start with the highest, as the "desc" in the last request confirms.
  await expect.poll(names).toEqual(['碘伏消毒液', '健胃消食片', '双黄连口服液'])
  await app.button('筛选').tap()
  await app.button('中成药').tap()
  await app.button('确定').tap()
  // The order by sales is kept while a filter is added: these are the last two of the list above,
  // in the same order.
  await expect.poll(names).toEqual(['健胃消食片', '双黄连口服液'])
  await app.button('筛选').tap()
  await app.button('包邮').tap()
  await app.button('确定').tap()
  await page.getByText('暂无商品').waitFor()
  // The last request has to hold the zone, the order and both filters together. A choice that
  // replaced the former ones would fail here.
  expect(asked.at(-1)).toMatchObject({
    sale_control: '4',
    order: 'sale_num',
    sort: 'desc',
    category_id: '2',
    category_level: '1',
    is_free_shipping: '1',
  })
})

test('the screens of a manager can be read and tapped on a small phone', async () => {
  await app.openAs('linxiao', '/')
  // Each address comes with a text that its screen shows once its content is there.
  await areClear(app.page, {
    [`${managed}/index/index`]: '人员管理',
    [`${managed}/list/index?member_group_ids=1,2`]: '签约单体药店',
    [`${managed}/userlist/index?id=1`]: 'kangning',
    [`${managed}/team/team?id=3`]: '康宁大药房',
    [`${managed}/menberprderlist/list?id=3`]: '订单号',
    '/tosubcontract/varieties/list/list': '库存',
    '/tosubcontract/history/history': '浙江省',
    '/tosubcontract/aboutus/index/index': '版本号',
  })
})

test('a salesman can’t order goods for a customer whom the shop gives no price', async () => {
  const { page } = app
  await app.openAs('linxiao', '/tosubcontract/varieties/list/list?keyword=通心化瘀胶囊')
  await app.reads('精品 通心化瘀胶囊 国家码 ￥请联系业务员报价 库存：', page.getByRole('article'))
  // Counted only after the card has been read, since an empty screen has no such button either.
  expect(await page.getByRole('button', { name: /^增加/ }).count()).toBe(0)

  // Of other goods, the salesman sees how many are in the cart.
  const sku = mainSku(goodsNamed('荆翘清感颗粒'))
  // Put straight into the salesman's own cart, and before the screen loads, so that the 3 is there
  // from the start.
  app.shop.state.carts.put(app.memberOf('linxiao').member_id, sku, 3)
  await page.goto('/tosubcontract/varieties/list/list?keyword=荆翘清感颗粒')
  await page.getByRole('article').getByText('3', { exact: true }).waitFor()
})

test('a manager pays for several orders of a zone at once', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('kangning')
  // Takes the customer's first two unpaid orders: one will be closed, the other paid. The test
  // needs both to exist.
  const [closed, order] = shop.state.orders.of(member_id).filter(({ status }) => status === 'unpaid')
  // The first one was to be paid by a transfer, which isn't offered together with others.
  if (closed && order) closed.settlement = order.settlement
  const asked = app.sentTo('/api/order/lists')
  await app.openAs('linxiao', `${managed}/menberprderlist/list?id=3`)
  await page.getByRole('tab', { name: '待付款' }).tap()
  // Opening the screen asks for all orders, and the tab then asks for the unpaid ones. Both
  // requests have to name the zone.
  await expect.poll(() => asked).toMatchObject([{ order_status: 'all' }, { order_status: 'waitpay' }])
  expect(asked.map(({ sale_control_id }) => sale_control_id)).toEqual(['3', '3'])
  const tick = (order_no = '') => page.getByLabel(`选择订单 ${order_no}`)
  await tick(closed?.order_no).check()
  await tick(order?.order_no).check()
  await app.button('合并付款').tap()
  // Both orders together. Once the first is closed, 127.70 is left, so 27.40 of this belonged to
  // the closed one.
  await page.getByText('155.10').waitFor()
  // Needs the exact name, as "关闭订单" on the orders contains it.
  await page.getByRole('button', { name: '关闭', exact: true }).tap()

  // A closed order can't be paid any more.
  await tap(closed?.order_no ?? '', '关闭订单')
  await app.button('确定').tap()
  await tick(closed?.order_no).waitFor({ state: 'detached' })
  // The second order isn't ticked again: its tick must have outlived the closing of the first.
  await app.button('合并付款').tap()
  await page.getByText('127.70', { exact: true }).waitFor()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect([closed?.status, order?.status]).toEqual(['closed', 'paid'])
  await page.goBack()
  await page.getByRole('tab', { name: '待付款' }).waitFor()
  await expect.poll(() => app.button('合并付款').count()).toBe(0)
})

test('an order that its buyer has paid meanwhile doesn’t stop a distributor from paying the others', async () => {
  const { page, shop } = app
  const unpaidBy = (username: string) =>
    shop.state.orders.of(app.memberOf(username).member_id).find(({ status }) => status === 'unpaid')
  const [order, other] = [unpaidBy('kh106'), unpaidBy('kh107')]
  await app.openAs('kangning', '/otherpages/fenxiao/index/index')
  await app.button('控销专区').tap()
  await tap('合作药店专区', '订单列表')
  await page.getByRole('tab', { name: '待付款' }).tap()
  const tick = (order_no = '') => page.getByLabel(`选择订单 ${order_no}`)
  await tick(order?.order_no).check()
  await tick(other?.order_no).check()
  // Pays the order behind the app's back. It has to happen after the ticks, so that the screen
  // still takes both orders for unpaid.
  shop.state.payments.settle(other?.out_trade_no)
  await app.button('合并付款').tap()
  await app.button('确认支付').tap()
  await app.told('订单已支付或已关闭，已取消选择')
  // The paid order leaves the list, while the other stays ticked and can be paid with the next
  // tap.
  await tick(other?.order_no).waitFor({ state: 'detached' })
  await app.button('合并付款').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(order?.status).toBe('paid')
})

test('a distributor sees what the team has bought in the chosen days, and how much of it is sales-controlled', async () => {
  const { page } = app
  const asked = app.sentTo('/fenxiao/api/fenxiao/saleLists')
  // Waiting starts before the screen opens, or the answer could arrive unnoticed. The expected
  // figures are read from this answer.
  const answer = page.waitForResponse('**/fenxiao/api/fenxiao/saleLists')
  await app.openAs('kangning', '/tosubcontract/salesstatistics/team/team')
  const { list } = (await (await answer).json()).data
  // Looks for a buyer with both kinds of sales and two different amounts, so that mixing them up
  // would show. Missing amounts become an empty text, which counts as 0 and is passed over.
  const buyer = list.find(({ KX = '', PY = '' }) => Number(KX) > 0 && Number(PY) > 0 && KX !== PY)
  const figures = card(buyer.fenxiao_name ?? buyer.nickname)
    .locator('p')
    .last()
  await expect
    .poll(async () => (await figures.innerText()).replace(/\s+/g, ''))
    .toBe(`普药：${buyer.PY}控销：${buyer.KX}总金额：${buyer.ALL}`)

  await app.button('筛选').tap()
  const lastYear = String(new Date().getFullYear() - 1)
  for (const name of ['开始时间', '结束时间']) {
    await page.getByRole('button', { name: `${name} 点击选择` }).tap()
    const picker = page.getByRole('dialog', { name })
    // Only the start is moved, to last year. The end is confirmed as the picker offers it, which
    // is today.
    if (name === '开始时间') await picker.getByRole('button', { name: lastYear }).tap()
    await picker.getByRole('button', { name: '确定' }).tap()
  }
  await app.button('确定').tap()
  // The start is compared by its year alone, the end as a full day such as 2026-03-05.
  await expect
    .poll(() => asked.at(-1))
    .toMatchObject({
      level: '0',
      start_date: expect.stringMatching(`^${lastYear}-`),
      end_date: new Date().toLocaleDateString('sv'),
    })
})
