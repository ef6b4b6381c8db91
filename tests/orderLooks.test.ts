import { test } from 'vitest'
import { useApp } from './support/app.ts'
import { areClear } from './support/clear.ts'
import { detailsFor } from './support/details.ts'
import { orderSeeds } from './support/orderSeeds.ts'

const app = useApp()

test('on a small phone, customers can read and tap all about their orders, however they get the goods', async () => {
  const details = detailsFor(app.shop.state, app.memberOf('kangning'))
  const orders = details.filter((address) => address.startsWith('/copyPage/order/'))
  await app.openAs('kangning', '/')
  await areClear(app.page, Object.fromEntries(orders.map((address) => [address, '订单编号'])))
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
  await areClear(
    page,
    Object.fromEntries(
      ['/copyPage/order/payment/payment', ...checkouts].map((address) => [address, '提交订单']),
    ),
  )
})
