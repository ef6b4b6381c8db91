/*
 * Builds a list of point exchanges for one customer, one for each item and in differing states.
 * Items and states are paired by position. An unpaid exchange is opened with the payments, and the
 * callback handed over there completes it by changing the same object that the returned list
 * holds.
 */
import { formatCents } from '../../src/services/money.ts'
import { goodsNamed, mainSku } from '../catalogue/catalogue.ts'
import { pictureOf } from '../goods/description.ts'
import type { createPayments } from '../payment/payments.ts'

/** What a customer has exchanged his points for. Money is in cents, times in seconds. */
export interface Exchange {
  order_id: number
  order_no: string
  out_trade_no: string
  member_id: number
  status: 'unpaid' | 'completed' | 'closed'
  item: Item
  create_time: number
  close_time: number
}

interface Item {
  id: number
  kind: 'goods' | 'coupon' | 'redPacket'
  name: string
  image: string
  point: number
  price: number
}

/**
 * Runs while the module loads, so the catalogue must be ready by then. Without a price the item
 * costs points alone.
 */
const goodsItem = (id: number, name: string, point: number, price = 0): Item => ({
  id,
  kind: 'goods',
  name,
  image: pictureOf(mainSku(goodsNamed(name))),
  point,
  price,
})

const items = [
  goodsItem(1, '乳清蛋白粉', 2000, 3900),
  goodsItem(2, '维生素E软胶囊', 1500),
  { id: 3, kind: 'coupon', name: '满300减30优惠券', image: '', point: 300, price: 0 },
  { id: 4, kind: 'redPacket', name: '5元余额红包', image: '', point: 500, price: 0 },
] satisfies Item[]

/** Of the customer with the id 101, with their age in hours. */
const earlier: [Exchange['status'], number][] = [
  ['unpaid', 0],
  ['closed', 60],
  ['completed', 200],
  ['completed', 420],
]

/** The exchanges of all customers. Their points are gone already. */
export function createExchanges(payments: ReturnType<typeof createPayments>) {
  const now = Math.floor(Date.now() / 1000)
  return items.map((item, index): Exchange => {
    // An item beyond the end of the list of states counts as completed just now.
    const [status, age] = earlier[index] ?? ['completed', 0]
    const create_time = now - age * 3600
    const exchange: Exchange = {
      order_id: index + 1,
      order_no: `JF${create_time}${index + 1}`,
      out_trade_no: `${create_time}00${index + 1}`,
      member_id: 101,
      status,
      item,
      create_time,
      close_time: status === 'closed' ? create_time + 1800 : 0,
    }
    if (status === 'unpaid') {
      const purpose = { pay_money: formatCents(item.price), pay_body: `积分兑换 ${item.name}` }
      // Replaces the number set above by the one that the payments return. The exchange has to be
      // built before this call, because the callback refers to it.
      exchange.out_trade_no = payments.open(purpose, () => (exchange.status = 'completed'))
    }
    return exchange
  })
}
