import { toCents } from '../../../src/services/money.ts'
import { goodsNamed, mainSku, type Sku } from '../../catalogue/catalogue.ts'
import { typesOf, type CouponType } from '../../catalogue/offers/couponTypes.ts'

/** What customers get for points, and perhaps money in cents. */
export type PointOffer = {
  id: number
  name: string
  point: number
  price: number
  /** The stock at the shop's start; `shop.stock` knows what is left. */
  stock: number
} & (
  | { kind: 'goods'; sku: Sku }
  | { kind: 'coupon'; coupon: CouponType }
  /** Adds this many cents to the customer's balance. */
  | { kind: 'redPacket'; balance: number }
)

const goods = (name: string, point: number, yuan = 0, stock = 50) => {
  const sku = mainSku(goodsNamed(name))
  return { kind: 'goods', sku, name, point, price: toCents(yuan), stock } as const
}

const coupon = (id: number, point: number) => {
  const [type] = typesOf(String(id))
  if (!type) throw new Error(`No kind of coupon ${id}`)
  return { kind: 'coupon', coupon: type, name: type.name, point, price: 0, stock: Infinity } as const
}

const redPacket = (yuan: number, point: number, stock = 100) =>
  ({ kind: 'redPacket', balance: toCents(yuan), name: `${yuan}元余额红包`, point, price: 0, stock }) as const

export const pointOffers: PointOffer[] = [
  goods('乳清蛋白粉', 2000, 39),
  goods('维生素E软胶囊', 1500),
  coupon(1, 300),
  redPacket(5, 500),
  coupon(7, 80),
  coupon(4, 200),
  redPacket(20, 1800, 0),
  redPacket(1, 100),
  goods('弹性绷带', 300, 2.9, 120),
  goods('红枣姜茶', 600),
  goods('血糖试纸', 900, 19.9, 6),
  goods('手腕式电子血压计', 6000, 99, 4),
  goods('菊花决明子茶', 800, 0, 0),
  goods('护腰带', 1200, 15),
  goods('雾化器', 8000, 120, 10),
  goods('维生素C片', 200),
  goods('防水创可贴', 150),
  goods('桂圆枸杞膏', 900, 9.9),
  goods('热敷贴', 400),
].map((offer, index) => ({ ...offer, id: index + 1 }))

/** The chosen size of the goods, or the first one. All sizes cost the same. */
export const sizeOf = ({ sku }: { sku: Sku }, sku_id?: string) =>
  sku.goods.skus.find((size) => size.sku_id === Number(sku_id)) ?? sku

export const pointOfferWith = (id?: string | number) => pointOffers.find((offer) => offer.id === Number(id))
