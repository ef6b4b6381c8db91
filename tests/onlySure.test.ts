/*
 * Walks through whole purchases, from the goods to the paid order, while the shop is limited to
 * its sure answers. Each test opens a screen as a member, orders through the buttons a customer
 * would tap, and pays through the shared pay steps. Most then compare the newest entry in the
 * shop's state with what was ordered or with what the screen shows.
 */
import { beforeEach, expect, test } from 'vitest'
import { packages } from '../shop/catalogue/offers/bundlings.ts'
import { presales } from '../shop/catalogue/offers/presales.ts'
import { pointOffers } from '../shop/promotions/point/offers.ts'
import { useApp } from './support/app.ts'

const app = useApp()

/** The main journeys, with a shop that only sends what the real one is sure to send. */
beforeEach(() => {
  app.shop.state.isOnlySure = true
})

/**
 * Must be called once an order has been submitted and the payment screen is coming up. It returns
 * only when the success message is shown, so the caller can then look for the order.
 */
async function pay() {
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await app.page.getByText('支付成功').waitFor()
}

test('a customer finds goods, orders them from the cart, pays and finds the order', async () => {
  const { page } = app
  await app.openAs('kangning', '/otherpages/goods/search/search')
  await page.getByRole('searchbox').fill('复方丹参片')
  await page.getByRole('searchbox').press('Enter')
  await page.locator('.goods-card').getByText('复方丹参片').first().tap()
  await app.button('加入购物车').tap()
  // The button in the dialog has the same name as the one that opened it, so the search is limited
  // to the dialog.
  await page.getByRole('dialog', { name: '选择规格和数量' }).getByRole('button', { name: '加入购物车' }).tap()
  await app.told('加入购物车成功')

  await page.goto('/pages/goods/cart/cart')
  await page.getByRole('button', { name: /结算/ }).tap()
  await app.button('提交订单').tap()
  await pay()

  await page.goto('/pages/order/list/list')
  const order = page.getByRole('article').filter({ hasText: '复方丹参片' }).first()
  await order.getByText('复方丹参片').first().tap()
  await page.getByText(app.shop.state.orders.all.at(-1)?.order_no ?? '').waitFor()
})

test('a salesman orders for a customer', async () => {
  const { page } = app
  await app.openAs('linxiao', '/tosubcontract/varieties/list/list?keyword=荆翘清感颗粒')
  await app.button('增加：荆翘清感颗粒').tap()
  await app.told('加入购物车成功')
  await page.goto('/pages/goods/cart/cart')
  await page.getByRole('button', { name: /结算/ }).tap()
  await app.button('代客提交').tap()
  await pay()
  // The order must belong to the customer although the salesman placed it. Other fields of the
  // order are not compared.
  expect(app.shop.state.orders.all.at(-1)).toMatchObject({
    buyer: app.memberOf('kangning'),
    salesman: app.memberOf('linxiao'),
  })
})

test('a customer starts a group', async () => {
  const { page } = app
  // Group purchases have a picture of the goods, but none of the chosen size.
  await app.changeAnswer('/pintuan/api/ordercreate/*', ({ data }) => {
    // With the picture of the size emptied, the line has to fall back on another one, which is
    // looked for below.
    for (const line of data.shop_goods_list?.goods_list ?? []) line.sku_image = ''
  })
  await app.openAs('jiren', '/promotionpages/pintuan/detail/detail?pintuan_id=2')
  await page.getByRole('button', { name: /发起拼团/ }).tap()
  await page.getByRole('dialog', { name: '选择规格和数量' }).getByRole('button', { name: '立即抢购' }).tap()
  const line = page.getByRole('article')
  // The name is the part of the heading before its first space. It is then sought in the address
  // of the picture, followed by an underscore.
  const [name] = (await line.getByRole('heading').innerText()).split(' ')
  await line.locator(`img[src*="${name}_"]`).waitFor()
  await app.button('提交订单').tap()
  await pay()
  expect(app.shop.state.orders.all.at(-1)).toMatchObject({ promotion: { type: 'pintuan' } })
})

test('a customer pays the deposit for goods in a presale and finds the booking', async () => {
  const { page } = app
  const [offer] = presales
  const address = `/promotionpages/presale/detail/detail?id=${offer?.id}&sku_id=${offer?.lines[0]?.sku.sku_id}`
  await app.openAs('jiren', address)
  await app.button('立即预定').tap()
  await page.getByRole('dialog').getByRole('button', { name: '立即抢购' }).tap()
  await app.button('提交订单').tap()
  await pay()
  await app.button('查看订单').tap()
  // The booking is looked up among the presales, not among the orders.
  await page.getByText(app.shop.state.presales.at(-1)?.order_no ?? '').waitFor()
})

test('a customer exchanges points and money for goods and finds their order', async () => {
  const { page } = app
  const offer = pointOffers.find(({ name }) => name === '弹性绷带')
  await app.openAs('kangning', `/promotionpages/point/detail/detail?id=${offer?.id}`)
  await app.button('兑换').tap()
  await app.button('立即抢购').tap()
  // The total for one piece must be shown before the order is submitted.
  await app.reads(/共1件 合计：/)
  await app.button('提交订单').tap()
  await pay()
  await app.button('查看订单').tap()
  await page.getByText(app.shop.state.orders.all.at(-1)?.order_no ?? '').waitFor()
})

test('a customer orders a package', async () => {
  const { page } = app
  await app.openAs('jiren', `/promotionpages/combo/detail/detail?bl_id=${packages[0]?.bl_id}`)
  await app.button('加入购物车').tap()
  await app.told('加入购物车成功')
  await page.goto('/pages/goods/cart/cart')
  await page.getByRole('button', { name: /结算/ }).tap()
  await app.button('提交订单').tap()
  await pay()
})
