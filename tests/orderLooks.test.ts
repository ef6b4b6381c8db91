import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'
import { areClear, isClear } from './support/clear.ts'
import { detailsFor } from './support/details.ts'
import { orderSeeds } from './support/orderSeeds.ts'

const app = useApp()

/** Opens the screens like `areClear`, and makes sure that none is wider than a small phone. */
async function areFitting(screens: Record<string, string>) {
  const { page } = app
  for (const screen of Object.entries(screens)) {
    await areClear(page, Object.fromEntries([screen]))
    const size = page.viewportSize()
    await page.setViewportSize({ width: 320, height: 480 })
    const extra = () =>
      page.locator('.screen').evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)
    await expect.poll(extra, { message: screen[0] }).toBe(0)
    if (size) await page.setViewportSize(size)
  }
}

test('on a small phone, customers can read and tap all about their orders, however they get the goods', async () => {
  const details = detailsFor(app.shop.state, app.memberOf('kangning'))
  const orders = details.filter((address) => address.startsWith('/copyPage/order/'))
  await app.openAs('kangning', '/')
  await areFitting(Object.fromEntries(orders.map((address) => [address, '订单编号'])))
})

test('on a small phone, customers can read and tap all before they order, whatever the promotion', async () => {
  const { page, shop } = app
  await page.addInitScript(
    (seeds) => {
      for (const [name, seed] of Object.entries(seeds)) localStorage.setItem(name, JSON.stringify(seed))
    },
    orderSeeds(shop.state, app.memberOf('kangning')),
  )
  await app.openAs('kangning', '/')
  const promotions = [
    'bale',
    'bargain',
    'combo',
    'groupbuy',
    'pintuan',
    'point',
    'presale',
    'seckill',
    'topics',
  ]
  const checkouts = promotions.map((name) => `/promotionpages/${name}/payment/payment`)
  await areFitting(
    Object.fromEntries(
      ['/copyPage/order/payment/payment', ...checkouts].map((address) => [address, '提交订单']),
    ),
  )
})

/** As long as some customers' addresses and wishes are. */
const longText = '示例市城东新区示例大道一百八十八号康宁医药物流园三期五号楼北侧卸货平台，请提前半小时致电'

test('on a small phone, customers can read and tap all about orders with long texts and many buttons', async () => {
  const { shop } = app
  const buyer = app.memberOf('kangning')
  const orders = shop.state.orders.of(buyer.member_id)
  for (const order of orders) {
    const { delivery } = order
    order.buyer_message = longText
    if ('address' in delivery) delivery.address = { ...delivery.address, address: longText }
  }
  // Such orders are paid in the app or outside it.
  await app.changeAnswer('/api/order/lists', ({ data }) => {
    for (const order of data.list) order.settle_type = { is_pay: 0 }
  })
  /** A refund in each state. */
  const refunded = new Map(
    orders.flatMap(({ lines }) => lines.map((line) => [line.refunds?.at(-1)?.status, line.order_goods_id])),
  )
  refunded.delete(undefined)
  const refunds = [...refunded.values()].map(
    (id) => `/otherpages/order/refund_detail/refund_detail?order_goods_id=${id}`,
  )
  const details = detailsFor(shop.state, buyer).filter((address) => address.includes('/order/detail'))
  await app.openAs('kangning', '/')
  await areFitting({
    '/pages/order/list/list': '代支付',
    '/otherpages/order/activist/activist': '查看详情',
    ...Object.fromEntries(refunds.map((address) => [address, '退款编号'])),
    ...Object.fromEntries(details.map((address) => [address, longText])),
  })
})

test('on a small phone, customers can reach each of many stores and trade-up goods', async () => {
  const { page, shop } = app
  await page.addInitScript((seed) => localStorage.setItem('orderCreateData', JSON.stringify(seed)), {
    ...orderSeeds(shop.state, app.memberOf('kangning')).orderCreateData,
    num: 12,
  })
  await app.changeAnswer('/api/ordercreate/payment', ({ data }) => {
    const { express_type, goods_list } = data.shop_goods_list
    for (const { store_list = [] } of express_type) {
      const [store] = store_list
      for (let store_id = 11; store && store_id < 18; store_id++)
        store_list.push({ ...store, store_id, store_name: `${store_id}号提货点` })
    }
    for (const { get_goods_free } of goods_list) {
      const [item] = get_goods_free?.getFreeGoods ?? []
      for (let goods_id = 9001; item && goods_id < 9005; goods_id++)
        get_goods_free.getFreeGoods.push({ ...item, goods_id })
    }
  })
  await app.openAs('kangning', '/')
  await areFitting({ '/copyPage/order/payment/payment': '请选择换购商品' })
  // The row scrolls instead of squeezing its goods.
  const tea = page.getByRole('button', { name: /^菊花决明子茶/ }).last()
  await expect.poll(async () => (await tea.boundingBox())?.width).toBeGreaterThan(130)
  await app.button('门店自提').tap()
  await page.getByRole('button', { name: /提货点 营业时间/ }).tap()
  await page.getByText('17号提货点').waitFor()
  await isClear(page, '.bottom-sheet')
})
