/*
 * Drives the shop's point pages in a browser and checks the outcome against the shop's own state
 * or the requests that the page sent. The tests share one `app`. Where a test needs a certain
 * balance, order or fault, it sets this in `app.shop.state` before the page that shows it is
 * opened. A recorder from `sentTo` has to exist before the step whose requests it is to hold.
 * Checks on what the page changes by itself poll, as a single read could come too early.
 */
import { expect, test } from 'vitest'
import { pointOffers } from '../shop/promotions/point/offers.ts'
import { useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'

const app = useApp()

const orders = '/promotionpages/point/order_list/order_list'
/**
 * Several cards can hold the same text, so the first one on the page counts. This matters below,
 * where orders are copied together with their number.
 */
const card = (text: string) => app.page.getByRole('article').filter({ hasText: text }).first()
/**
 * The list is new, but its entries are the shop's own records: a change to one of them changes the
 * shop. Exchanges that are added later don't appear in a list taken before.
 */
const exchangesOf = (username: string) =>
  app.shop.state.exchanges.filter(({ buyer }) => buyer === app.memberOf(username))

test('a customer spends points on a coupon and finds it among the exchanges', async () => {
  const { page, shop } = app
  const buyer = app.memberOf('kangning')
  // One point is missing for another coupon.
  const missing = 79 - (shop.state.wallets.of(buyer).point % 80)
  // This brings the balance to 79 above a multiple of 80, whatever it was. With 500 points, 500 %
  // 80 is 20, so 59 are added and 559 result: enough for six coupons at 480, while a seventh needs
  // 560. A balance that is there already gets 0 more.
  shop.state.wallets.book(buyer, { account: 'point', amount: missing, from_type: 'signin', type_tag: 1 })
  // Read after the booking and kept as a plain number, so it still tells the old balance once the
  // exchange has taken its 80 points.
  const { point } = shop.state.wallets.of(buyer)
  const asked = app.sentTo('/pointexchange/api/goods/page')
  await page.goto('/promotionpages/point/list/list')
  await page.getByRole('button', { name: '立即登录' }).tap()
  await app.button('立即登录').last().tap()
  await app.logIn('kangning')
  await page.waitForURL('**/promotionpages/point/list/list')
  await page.getByText(`${point} 积分`).waitFor()
  for (const [name, place] of [
    ['积分明细', '/otherpages/member/point/point'],
    ['兑换记录', orders],
  ] as const) {
    await app.button(name).tap()
    await page.waitForURL(`**${place}`)
    await page.goBack()
  }
  await app.button('兑换规则').tap()
  await app.reads('积分可用于兑换积分中心的商品', page.getByRole('dialog', { name: '积分说明' }))
  await isClear(page, '[role=dialog]')
  await page.goBack()
  await app.reads(/积分换券 更多好券，帮你省钱 ￥30 满300可用 全场券 300积分 .*9折 满200可用 指定券 200积分/)
  // Those beyond the edge can be scrolled to.
  await isClear(page, '.reward-cards')
  // All coupons and red packets come at once.
  for (const type of ['2', '3'])
    expect(asked).toContainEqual(expect.objectContaining({ type, page_size: '0' }))
  await app.reads(/积分换红包 .*￥5 5元余额红包 500积分/)
  await app.reads(/积分换好物 .*乳清蛋白粉 2000积分\+￥39.00 库存50/)
  await app.seesPictures()
  await page.getByRole('button', { name: /^乳清蛋白粉/ }).tap()
  await page.waitForURL('**/promotionpages/point/detail/detail?id=1')
  await page.locator('.html-view img').nth(1).tap()
  await page.getByRole('dialog', { name: '图片预览，第2张，共2张' }).waitFor()
  await app.button('关闭预览').tap()
  await page.getByRole('button', { name: '选择' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).tap()
  await page.goBack()
  await page.locator('.app__guard').waitFor({ state: 'detached' })
  await page.getByRole('button', { name: /无门槛优惠券.*80积分/ }).tap()
  await app.reads(
    /^新客无门槛券 80积分 库存:无限 新客无门槛券 无门槛优惠券 领取之日起30天内有效 详情 暂无兑换详情！ 兑换$/,
  )
  await app.button('兑换').tap()
  // So many coupons would cost 79920 points. When the field loses focus, the page has to lower the
  // number to what the balance covers, which is 6 for 559 points.
  await app.field('兑换数量').fill('999')
  await app.field('兑换数量').blur()
  await app.told('积分不足')
  await expect.poll(() => app.field('兑换数量').inputValue()).toBe(String(Math.floor(point / 80)))
  await app.field('兑换数量').fill('1')
  await app.button('立即抢购').tap()
  await app.button('提交订单').tap()
  await page.waitForURL('**/promotionpages/point/result/result')
  await page.getByRole('button', { name: /查看|记录/ }).tap()
  await page.waitForURL(`**${orders}`)
  await card('-80积分').getByText('已完成').waitFor()
  // Neither the result nor the checkout is below.
  await page.goBack()
  await page.waitForURL('**/promotionpages/point/detail/detail?id=5')
  expect(shop.state.wallets.of(buyer).point).toBe(point - 80)
  await page.goBack()
  await page.getByText(`${point - 80} 积分`).waitFor()
})

test('an exchange that was paid can’t be closed before the shop has heard of the payment', async () => {
  const { page, shop } = app
  const [unpaid] = exchangesOf('kangning')
  const order_no = unpaid?.order_no ?? ''
  // The balance has paid 10.00 of the order.
  if (unpaid) unpaid.money += 1000
  // The request is answered here and doesn't reach the shop, which learns of the payment only when
  // the test settles it below. The route must be in place before the payment starts.
  await app.context.route('**/_shop/pay?*', (route) => route.fulfill({ status: 204 }))
  await app.openAs('kangning', orders)
  // `money` counts hundredths, so the 1000 added above are 10.00. The card and the payment must
  // still say 39.00, because the part taken from the balance isn't due again.
  await app.reads(`${order_no} 待支付 乳清蛋白粉 -2000积分 ×1 待付金额： ￥39.00 关闭 支付`, card(order_no))
  await card(order_no).getByRole('button', { name: '支付', exact: true }).tap()
  await page.getByText('支付金额39.00元').waitFor()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByRole('heading', { name: '支付确认中' }).waitFor()
  await page.goBack()
  await card(order_no).getByText('支付确认中').waitFor()
  await expect.poll(() => card(order_no).getByRole('button', { name: '关闭' }).count()).toBe(0)
  // The trade number is read from the shop's record only now, after the payment has begun. The
  // test doesn't reload, so the card has to notice the change by itself.
  shop.state.payments.settle(unpaid?.out_trade_no)
  await card(order_no).getByText('已完成').waitFor()
})

test('a customer who can’t close an exchange reads why, and may try again', async () => {
  const { page, shop } = app
  const exchanges = exchangesOf('kangning')
  const [{ order_id, order_no } = { order_id: 0, order_no: '' }] = exchanges
  // With these, there are two pages.
  for (const id of [100, 200]) {
    // The copies differ only in `order_id`. `exchanges` was filtered before and doesn't grow with
    // the shop's list, so both rounds copy the same orders: four orders would become twelve, not
    // sixteen.
    shop.state.exchanges.push(...exchanges.map((one) => ({ ...one, order_id: one.order_id + id })))
  }
  const fault = { kind: 'refuse', message: '系统繁忙', times: 1 } as const
  // The fault is used up after one request, so the same steps are refused in the first round of
  // the loop and succeed in the second.
  shop.state.faults.set('/pointexchange/api/order/close', fault)
  await app.openAs('kangning', orders)
  for (const answer of ['系统繁忙', '关闭成功']) {
    await card(order_no).getByRole('button', { name: '关闭' }).tap()
    await app.button('确定').tap()
    await app.told(answer)
  }
  await card(order_no).getByText('已关闭').waitFor()
  // The tenth card has to be on the first page; bringing it into view makes the list load the
  // rest.
  await page.getByRole('article').nth(9).scrollIntoViewIfNeeded()
  await expect.poll(() => page.getByRole('article').count()).toBe(3 * exchanges.length)
  await card(order_no).getByRole('button', { name: '乳清蛋白粉' }).tap()
  await page.waitForURL(`**/copyPage/order/detail_point/detail_point?order_id=${order_id}`)
})

test('goods for points are sorted in one direction for both tabs, and can be filtered by points', async () => {
  const { page } = app
  const names = () => page.locator('.priced-tiles strong').allInnerTexts()
  // `parseInt` stops at the first character that isn't a digit, so '900积分' becomes 900.
  const points = async () => (await names()).map((text) => parseInt(text))
  const asked = app.sentTo('/pointexchange/api/goods/page')
  await page.goto('/promotionpages/point/list/goods_list?coupon=2&category_id=5&keyword=粉')
  await app.button('筛选').waitFor()
  await expect.poll(() => asked[0]).toMatchObject({ type: '1', coupon: '2', category_id: '5', keyword: '粉' })
  await app.button('筛选').tap()
  await app.button('重置').tap()
  // A reset clears the category that came with the address, but keeps `coupon`, which still limits
  // the list.
  await expect.poll(() => asked.at(-1)).toMatchObject({ coupon: '2', category_id: '0' })
  await page.goto('/promotionpages/point/list/list')
  // These goods are on the second page, here and in the list of all goods.
  const late = page.getByRole('button', { name: /^维生素C片/ })
  await late.scrollIntoViewIfNeeded()
  await app.button('更多').tap()
  await page.waitForURL('**/promotionpages/point/list/goods_list')
  // The locator is looked up anew at each use, so it now finds the goods in the list of all goods.
  await late.scrollIntoViewIfNeeded()
  await page.getByRole('button', { name: /^热敷贴/ }).tap()
  await page.waitForURL('**/promotionpages/point/detail/detail?id=19')
  await page.goBack()
  await page.locator('.app__guard').waitFor({ state: 'detached' })
  await app.button('积分').tap()
  await expect.poll(async () => (await points())[0]).toBe(150)
  await app.button('上新时间').tap()
  await expect.poll(() => asked.at(-1)).toMatchObject({ order: 'create_time', sort: 'desc' })
  await app.button('筛选').tap()
  await app.field('最低').fill('500')
  await app.field('最高').fill('100')
  await app.button('确定').tap()
  await app.told('最低价不能大于最高价')
  // Only the upper limit is replaced. The 500 from the refused try has to be still in its field
  // for the next result.
  await app.field('最高').fill('900')
  await app.button('确定').tap()
  // The newest goods still come first, so the points are in no order. Both offers at 900 stay: the
  // upper limit is included.
  await expect.poll(points).toEqual([900, 800, 900, 600])
  await app.button('筛选').tap()
  await app.button('重置').tap()
  // The lowest value can be anywhere in this order, hence the minimum. For an empty list it is
  // Infinity, so the poll goes on while the goods are loading.
  await expect.poll(async () => Math.min(...(await points()))).toBe(150)
  await page.getByRole('searchbox').fill('枸杞')
  await page.getByRole('searchbox').press('Enter')
  await expect.poll(points).toEqual([900])
  await app.button('清空').tap()
  await expect.poll(async () => (await points()).length).toBeGreaterThan(1)
  await app.button('筛选').tap()
  await app.button('医疗器械').tap()
  await app.button('确定').tap()
  // The expected number comes from the offers themselves, so it follows when goods are added to
  // this category or leave it.
  const devices = pointOffers.filter(
    (offer) => offer.kind === 'goods' && offer.sku.goods.categories.some(({ name }) => name === '医疗器械'),
  )
  await expect.poll(async () => (await points()).length).toBe(devices.length)
  await app.button('综合').tap()
  await expect.poll(() => asked.at(-1)).toMatchObject({ order: '', sort: '' })
})
