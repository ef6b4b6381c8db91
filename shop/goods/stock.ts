import { goodsNamed, type Goods, type Sku } from '../catalogue/catalogue.ts'

/**
 * Anything with a limited stock: sizes of goods, packages, and the goods that a promotion has for itself. `stock` is
 * the number at the shop's start.
 */
export interface Stocked {
  stock: number
}

/** What customers bought before the shop started, by member id. */
const bought: Record<number, Record<string, number>> = {
  101: { 磷酸奥司他韦胶囊: 12, 首营资料代办: 1, 藿香正气口服液: 10, 乳清蛋白粉: 5 },
}

/** What is left, and what each customer has bought. */
export function createStock() {
  const left = new Map<Stocked, number>()
  const purchases = new Map(
    Object.entries(bought).flatMap(([member_id, goods]) =>
      Object.entries(goods).map(([name, num]) => [`${member_id}-${goodsNamed(name).goods_id}`, num] as const),
    ),
  )
  const of = (item: Stocked) => left.get(item) ?? item.stock
  const purchased = ({ goods_id }: Goods, member_id?: number) =>
    purchases.get(`${member_id}-${goods_id}`) ?? 0

  return {
    of,
    purchased,
    /** Books a purchase. A negative quantity is a return, perhaps of goods that were bought before the shop started. */
    sell(sku: Sku, num: number, member_id: number) {
      left.set(sku, of(sku) - num)
      purchases.set(`${member_id}-${sku.goods.goods_id}`, Math.max(purchased(sku.goods, member_id) + num, 0))
    },
    /** Takes packages, or goods out of a promotion. A negative quantity is given back. */
    take: (item: Stocked, num: number) => void left.set(item, of(item) - num),
  }
}

/** How many units of a goods item have been sold in all. */
export const soldOf = ({ goods_id, pack = 1, labels }: Goods) =>
  ((goods_id * 7919) % 977) * pack * (labels?.includes('热销') ? 20 : 1)
