import { test } from 'vitest'
import { useApp } from './support/app.ts'
import { areClear } from './support/clear.ts'
import { detailsFor } from './support/details.ts'

const app = useApp()

test('on a small phone, customers can read and tap all about their orders, however they get the goods', async () => {
  const details = detailsFor(app.shop.state, app.memberOf('kangning'))
  const orders = details.filter((address) => address.startsWith('/copyPage/order/'))
  await app.openAs('kangning', '/')
  await areClear(app.page, Object.fromEntries(orders.map((address) => [address, '订单编号'])))
})
