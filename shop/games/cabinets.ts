import { formatCents, toCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import { goodsNamed, mainSku, type Sku } from '../catalogue/catalogue.ts'
import { saleControlFor } from '../goods/salesControl.ts'
import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'

/** Boxes at one price. What is in a box is drawn when it is paid. Prices are in cents. */
export interface Cabinet {
  blindbox_id: number
  name: string
  category_id: number
  price: number
  newPrice: number
  count: number
  /** In days from now. */
  from: number
  until: number
  prizes: Sku[]
}

export const categories = ['滋补养生', '营养保健', '店庆好礼'].map((category_name, index) => ({
  category_id: index + 1,
  category_name,
}))

const cabinet = (
  blindbox_id: number,
  name: string,
  category_id: number,
  prices: [usual: number, forNew: number],
  count: number,
  prizes: string[],
  rest: Partial<Cabinet> = {},
): Cabinet => ({
  blindbox_id,
  name,
  category_id,
  count,
  from: -9,
  until: 21,
  price: toCents(prices[0]),
  newPrice: toCents(prices[1]),
  prizes: prizes.map((each) => mainSku(goodsNamed(each))),
  ...rest,
})

/** The prizes are goods that every customer may have. */
export const cabinets: Cabinet[] = [
  cabinet(1, '养生惊喜盲盒', 1, [19.9, 9.9], 27, ['红枣姜茶', '桂圆枸杞膏', '乳清蛋白粉', '菊花决明子茶']),
  cabinet(2, '营养保健盲盒', 2, [29.9, 0], 18, ['乳清蛋白粉', '维生素C片', '液体钙软胶囊']),
  cabinet(3, '店庆福袋', 3, [9.9, 0], 9, ['菊花决明子茶', '红枣姜茶'], { from: -60, until: -30 }),
]

/** A box that a customer has ordered. `sku` is what is in it, once it is paid. */
export interface BoxSale {
  cabinet: Cabinet
  blindbox_goods_id: number
  member: Member
  out_trade_no: string
  /** In seconds. */
  time: number
  sku?: Sku
}

export const createBoxSales = () => [] as BoxSale[]

const now = () => Math.floor(Date.now() / 1000)
const day = 24 * 3600

export function periodOf({ from, until }: Cabinet) {
  const midnight = new Date().setHours(0, 0, 0, 0) / 1000
  return { start_time: midnight + from * day, end_time: midnight + until * day - 1 }
}

export const statusOf = (cabinet: Cabinet) => (periodOf(cabinet).end_time > now() ? 1 : 2)

/** The ids of a cabinet's boxes. */
export const boxesOf = ({ blindbox_id, count }: Cabinet) =>
  Array.from({ length: count }, (_, index) => blindbox_id * 1000 + index + 1)

export const openedIn = ({ boxSales }: ShopState, cabinet: Cabinet, member?: Member) =>
  boxSales.filter((sale) => sale.cabinet === cabinet && sale.sku && (!member || sale.member === member))

export const isNew = ({ boxSales }: ShopState, member?: Member) =>
  !boxSales.some((sale) => sale.member === member && sale.sku)

/** A box can only be ordered once, whether it is paid or not. */
export const isSold = ({ boxSales }: ShopState, id: number) =>
  boxSales.some(({ blindbox_goods_id }) => blindbox_goods_id === id)

/** Draws the prize in a box. From now on, the buyer can have the prize sent. */
export function openBox(shop: ShopState, sale: BoxSale) {
  const { prizes } = sale.cabinet
  const sku = prizes[Math.min(Math.floor(shop.draws.luck() * prizes.length), prizes.length - 1)]
  if (!sku) return
  sale.sku = sku
  sale.time = now()
  const { blindbox_goods_id, out_trade_no, member } = sale
  shop.blindBoxes.push({ blindbox_goods_id, out_trade_no, member, sku, end_time: now() + 30 * day })
}

interface Wish {
  cabinet: Cabinet
  id: number
  /** The price that the customer has seen, in cents. */
  price: number
  usesBalance: boolean
}

/** Returns the trade number. */
export function orderBox(shop: ShopState, member: Member, { cabinet, id, price, usesBalance }: Wish) {
  if (member.role !== 'customer') throw new Refusal('仅客户可购买盲盒')
  if (statusOf(cabinet) !== 1) throw new Refusal('活动已结束')
  const right = saleControlFor(shop.qualifications, member)
  if (!right.is_member_by) throw new Refusal(right.not_buy_msg)
  if (!boxesOf(cabinet).includes(id) || isSold(shop, id)) throw new Refusal('该盲盒已出售')
  if (!shop.addresses.defaultOf(member.member_id, 1)) {
    throw new Refusal('请先设置收货地址', -1, { error_code: 10 })
  }
  const due = isNew(shop, member) && cabinet.newPrice ? cabinet.newPrice : cabinet.price
  if (price !== due) throw new Refusal('盲盒价格已变化，请重新购买')
  const balance = usesBalance ? Math.min(shop.wallets.balanceOf(member), due) : 0

  const sale: BoxSale = { cabinet, blindbox_goods_id: id, member, out_trade_no: '', time: now() }
  shop.boxSales.push(sale)
  let isPaid = false
  const pay = () => {
    isPaid = true
    const refunded = Math.min(balance, toCents(shop.wallets.of(member).balance))
    const record = { from_type: 'blindbox', type_tag: id } as const
    shop.wallets.book(member, { ...record, account: 'balance', amount: -refunded })
    shop.wallets.book(member, { ...record, account: 'balance_money', amount: refunded - balance })
    if (sale.out_trade_no) openBox(shop, sale)
  }
  const purpose = { pay_money: formatCents(due - balance), pay_body: cabinet.name }
  sale.out_trade_no = shop.payments.open(purpose, pay)
  // If there is nothing to pay, the box was paid before its trade number was known.
  if (isPaid) openBox(shop, sale)
  return sale.out_trade_no
}
