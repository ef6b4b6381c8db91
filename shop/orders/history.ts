/*
 * Fills a shop with orders from before its start: a handwritten list of recent purchases for some
 * customers, and a computed series of earlier ones for each customer in `earlier`. A purchase
 * becomes a draft with lines, bill and delivery, and then an order whose events are worked out
 * from its age. Members and addresses have to be in the shop before `createHistory` runs, since
 * buyers are looked up there and most kinds of delivery need an address.
 */
import { clients } from '../account/clients.ts'
import type { Member } from '../account/members.ts'
import { catalogue, goodsNamed, mainSku, type Goods } from '../catalogue/catalogue.ts'
import { rightTo, viewerOf } from '../goods/viewer.ts'
import type { ShopState } from '../state.ts'
import { storesNear } from '../stores/stores.ts'
import { billOf } from './bill.ts'
import { createOrder, type OrderDraft } from './life.ts'
import type { Delivery, Order, OrderStatus } from './order.ts'
import { settlementTypes } from './settlementTypes.ts'

/** What customers ordered before the shop's start. */
interface Purchase {
  /** The number of sales packs, by the name of the goods. */
  goods: Record<string, number>
  /**
   * The state that the order has now; `record` works out the ones before it.
   */
  status: OrderStatus
  /** How long ago, in hours. */
  age: number
  /**
   * `express` if absent.
   */
  delivery?: Delivery['type']
  settle_type_id?: number
  invoice?: boolean
}

/** By the customer's id. */
const recent: Record<number, Purchase[]> = {
  101: [
    { goods: { 板蓝根颗粒: 2, 维生素E软胶囊: 1 }, status: 'unpaid', age: 0 },
    { goods: { 急支糖浆: 2 }, status: 'unpaid', age: 3, settle_type_id: 19 },
    { goods: { 逍遥丸: 1, 归脾丸: 1, 生脉饮: 1 }, status: 'paid', age: 5, invoice: true },
    { goods: { 血糖试纸: 4 }, status: 'paid', age: 7, delivery: 'local' },
    { goods: { 首营资料代办: 1 }, status: 'paid', age: 26, delivery: 'virtual' },
    { goods: { 碘伏消毒液: 3, 医用纱布块: 2 }, status: 'shipped', age: 20, delivery: 'local' },
    { goods: { 藿香正气口服液: 1 }, status: 'shipped', age: 30, delivery: 'store' },
    { goods: { 双黄连口服液: 2, 蓝芩口服液: 2 }, status: 'shipped', age: 50 },
    { goods: { 磷酸奥司他韦胶囊: 1 }, status: 'shipped', age: 74 },
    { goods: { 药师继续教育课程: 2 }, status: 'completed', age: 90, delivery: 'virtual' },
    { goods: { 乳清蛋白粉: 5, 益生菌冻干粉: 1 }, status: 'completed', age: 120, invoice: true },
    { goods: { 健胃消食片: 2 }, status: 'closed', age: 130 },
    { goods: { 六味地黄丸: 2, 乌鸡白凤丸: 1 }, status: 'completed', age: 150, delivery: 'store' },
  ],
  104: [
    { goods: { 一次性使用输液器: 1 }, status: 'paid', age: 4 },
    { goods: { 阿莫西林胶囊: 2, 布洛芬缓释胶囊: 1 }, status: 'shipped', age: 40 },
    { goods: { 雾化器: 1 }, status: 'completed', age: 200, invoice: true },
  ],
  106: [{ goods: { 复方感冒灵颗粒: 2 }, status: 'unpaid', age: 1 }],
  107: [{ goods: { 布洛芬缓释胶囊: 3, 板蓝根颗粒: 1 }, status: 'unpaid', age: 2 }],
}

/** How many earlier orders a customer has, and how many hours ago the last of them was, by the customer's id. */
const earlier = new Map([
  [101, { orders: 124, last: 240 }],
  [104, { orders: 18, last: 240 }],
  ...clients.map(
    ({ member_id, orders, lastOrder }) => [member_id, { orders, last: lastOrder * 24 }] as const,
  ),
])

/**
 * In seconds, as events are, while ages are in hours.
 */
const hour = 3600

/** How long after the order each of its states is reached, in seconds. */
const steps: [OrderStatus, number][] = [
  ['unpaid', 0],
  ['paid', 300],
  ['shipped', 16 * hour],
  ['completed', 80 * hour],
]

/**
 * Pickup needs a store. If there is none, the order goes on to the address and becomes an express
 * delivery. A missing address stops the setup with an error, except for deliveries that have
 * returned before.
 */
function deliveryTo(shop: ShopState, { member_id, mobile }: Member, type: Delivery['type']): Delivery {
  if (type === 'virtual') return { type, title: '无需配送', mobile }
  if (type === 'store') {
    const [store] = storesNear()
    if (store) return { type, title: '门店自提', store, mobile }
  }
  const address = shop.addresses.defaultOf(member_id, 1)
  if (!address) throw new Error(`Customer ${member_id} has no address`)
  return type === 'local'
    ? { type, title: '同城配送', address, askedTime: '15:30' }
    : { type: 'express', title: '快递配送', address }
}

function draftOf(shop: ShopState, buyer: Member, purchase: Purchase): OrderDraft {
  const { delivery = 'express', settle_type_id = 1, invoice } = purchase
  // Purchases count packs, but orders count pieces: 2 packs of 10 give a `num` of 20, and at 500
  // cents a piece an `amount` of 10,000.
  const lines = Object.entries(purchase.goods).map(([name, packs]) => {
    const sku = mainSku(goodsNamed(name))
    const num = packs * (sku.goods.pack ?? 1)
    return { sku, goods: sku.goods, num, charges: [{ price: sku.price, num }], amount: sku.price * num }
  })
  // Without any means, only full reductions can lower the bill. `paid` has the order of `lines`,
  // so the index below joins the two.
  const { money, paid } = billOf(lines, {})
  const settlement = settlementTypes.find(({ id }) => id === settle_type_id)
  if (!settlement) throw new Error(`No settlement type ${settle_type_id}`)
  return {
    buyer,
    lines: lines.map(({ sku, num, charges, amount }, index) => ({
      sku,
      num,
      charges,
      paid: paid[index] ?? amount,
    })),
    packages: [],
    money,
    delivery: deliveryTo(shop, buyer, delivery),
    settlement,
    reductions: [],
    buyer_message: '',
    receipt_type: invoice ? 2 : 1,
  }
}

/** Only unpaid orders take their goods out of the stock. The stock at the shop's start already allows for all others. */
function record(shop: ShopState, buyer: Member, purchase: Purchase) {
  const { status, age } = purchase
  const draft = draftOf(shop, buyer, purchase)
  // The age isn't passed on; for an unpaid purchase it only decides when its turn comes.
  if (status === 'unpaid') return void createOrder(shop, draft)
  // Counting gives unique ids only as long as no order is removed from the list.
  const order_id = shop.orders.all.length + 1
  const start = Math.floor(Date.now() / 1000) - age * hour
  // All steps up to the status, so `shipped` gives unpaid, paid and shipped. `closed` is not among
  // the steps: `findIndex` returns -1, the slice is empty, and the next statement falls back to
  // `unpaid` alone.
  const reached = steps.slice(0, steps.findIndex(([name]) => name === status) + 1)
  // The age caps each time, so that no event lies in the future. A shipped purchase only 10 hours
  // old would count as shipped now, not in 6 hours.
  const events: Order['events'] = (reached.length ? reached : steps.slice(0, 1)).map(([name, after]) => ({
    status: name,
    time: start + Math.min(after, age * hour),
  }))
  // Comes last, because `timeOf` and others read the events in the order of time.
  if (status === 'closed') events.push({ status, time: start + shop.orders.autoClose })
  shop.orders.all.push({
    ...draft,
    order_id,
    order_no: `DD${start}${String(order_id).padStart(4, '0')}`,
    out_trade_no: `${start}000${String(order_id).padStart(4, '0')}`,
    due: '',
    status,
    events,
    lines: draft.lines.map((line, index) => ({ ...line, order_goods_id: order_id * 1000 + index + 1 })),
  })
}

/** One to three kinds of goods every few days, for years. */
function earlierPurchases(goods: Goods[], { orders, last }: { orders: number; last: number }): Purchase[] {
  // Nothing is random, so the same goods and numbers give the same purchases.
  return Array.from({ length: orders }, (_, index) => {
    const names = Array.from({ length: 1 + (index % 3) }, (_each, place) => {
      // The remainder wraps around the list. With 50 goods and a `last` of 240, index 1 and place
      // 1 give 288 % 50, so the goods at 38, and 3 packs.
      const { name = '' } = goods[(index * 37 + place * 11 + last) % goods.length] ?? {}
      return [name, 1 + ((index + place) % 4)]
    })
    // An order every 131 hours, about five and a half days: 240, 371, 502 and so on.
    const age = last + index * 131
    // The furthest state that an order of this age can have reached: 60 hours give `shipped`, and
    // 80 or more `completed`.
    const [status = 'paid'] = steps.findLast(([, after]) => after <= age * hour) ?? []
    // If the same goods were picked twice, `fromEntries` keeps the later number of packs.
    return {
      goods: Object.fromEntries(names),
      status,
      age,
      invoice: index % 3 === 0,
    }
  })
}

export function createHistory(shop: ShopState) {
  const purchases = [...earlier].flatMap(([member_id, before]) => {
    const buyer = shop.members.find((member) => member.member_id === member_id)
    // An id that no member of the shop has is skipped.
    if (!buyer) return []
    // Rights are judged for the buyer, so the computed purchases contain only goods that this
    // customer has a right to.
    const viewer = { ...viewerOf({ shop }), member: buyer }
    const usual = catalogue.filter(
      (goods) =>
        !goods.virtual && !goods.presale && !goods.discontinued && rightTo(goods, viewer).is_member_by,
    )
    // Customers without handwritten purchases get only the computed ones.
    const all = [...(recent[member_id] ?? []), ...earlierPurchases(usual, before)]
    return all.map((purchase) => ({ buyer, purchase }))
  })
  // The oldest purchase of all customers comes first, so that order ids rise with time. That is
  // why the purchases are collected before any is recorded.
  for (const { buyer, purchase } of purchases.sort((one, other) => other.purchase.age - one.purchase.age)) {
    record(shop, buyer, purchase)
  }
}
