import { expect, test } from 'vitest'
import { closeExchange } from '../shop/promotions/point/exchanges.ts'
import { useApp } from './support/app.ts'

const app = useApp()

/** The newest order of a customer with this goods item. */
function orderOf(username: string, goods: string) {
  const orders = app.shop.state.orders.of(app.memberOf(username).member_id)
  const order = orders.findLast(({ lines }) => lines.some(({ sku }) => sku.goods.name === goods))
  return order ?? expect.fail(`no order of ${goods}`)
}

const status = (name: string) => app.page.getByRole('heading', { name, exact: true }).waitFor()

test('an order is paid, tracked and received from its details', async () => {
  const { page } = app
  const order = orderOf('kangning', '板蓝根颗粒')
  await app.openAs('kangning', `/copyPage/order/detail/detail?order_id=${order.order_id}`)
  await app.button('支付').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()

  await page.request.get(`/_shop/order?order_id=${order.order_id}`)
  await page.goBack()
  await status('已发货')
  await app.button('查看物流').tap()
  await page.getByText('快递员已揽收').waitFor()
  await page.goBack()
  await app.button('确认收货').tap()
  await app.button('确定').tap()
  await app.told('收货成功')
  await status('已完成')
  await app.button('评价').waitFor()
})

test('a pickup order shows its store and code', async () => {
  const { page } = app
  const { order_id } = orderOf('kangning', '藿香正气口服液')
  await app.openAs('kangning', `/copyPage/order/detail_pickup/detail_pickup?order_id=${order_id}`)
  await page.getByRole('button', { name: '西湖提货点' }).waitFor()
  await page.getByRole('img', { name: '提货码' }).waitFor()
  await app.button('申请退款').waitFor()
})

test('a pickup order paid by transfer shows the account and takes vouchers, and has no code once it is collected', async () => {
  const { page, shop } = app
  const order = orderOf('kangning', '藿香正气口服液')
  order.settlement = orderOf('kangning', '急支糖浆').settlement
  await app.openAs('kangning', `/copyPage/order/detail_pickup/detail_pickup?order_id=${order.order_id}`)
  await page.getByText('对公转账').first().waitFor()
  await page.getByText('账号：').waitFor()
  await page.getByRole('heading', { name: '上传凭证' }).waitFor()
  await page.getByRole('img', { name: '提货码' }).waitFor()
  await app.button('联系客服').waitFor()
  order.status = 'completed'
  // Meanwhile the shop has stopped offering transfers and customer service.
  await page.route('**/order/getSettlementType*', (route) =>
    route.fulfill({ json: { code: 0, message: '', data: [] } }),
  )
  shop.state.addons.servicer = 0
  await page.reload()
  await status('已完成')
  await page.getByRole('heading', { name: '上传凭证' }).waitFor()
  await expect.poll(() => app.button('联系客服').count()).toBe(0)
  await expect.poll(() => page.getByText('提货码').count()).toBe(0)
})

test('an order that can’t be shown leads to the list of orders', async () => {
  const { page } = app
  const { order_id } = orderOf('jiren', '雾化器')
  await app.openAs('kangning', '/pages/member/index/index')
  await page.goto(`/copyPage/order/detail/detail?order_id=${order_id}`)
  await app.told('未获取到订单信息！')
  await page.waitForURL('**/pages/order/list/list')
  await expect.poll(() => page.getByText('雾化器').count()).toBe(0)
})

test('an exchange of points is closed, and its points come back', async () => {
  const { shop } = app
  const member = app.memberOf('kangning')
  const { point } = shop.state.wallets.of(member)
  await app.openAs('kangning', '/copyPage/order/detail_point/detail_point?order_id=1')
  await app.button('关闭').tap()
  await app.button('确定').tap()
  await app.told('关闭成功')
  await status('已关闭')
  expect(shop.state.wallets.of(member).point).toBe(point + 2000)
})

test('an exchange of points that was closed elsewhere isn’t offered for payment again', async () => {
  const { shop } = app
  await app.openAs('kangning', '/copyPage/order/detail_point/detail_point?order_id=1')
  await app.button('支付').tap()
  await app.button('确认支付').waitFor()
  const exchange = shop.state.exchanges.find(({ order_id }) => order_id === 1)
  if (exchange) closeExchange(shop.state, exchange)
  await app.button('确认支付').tap()
  await status('已关闭')
  await expect.poll(() => app.button('支付').count()).toBe(0)
})
