import { goodsNamed, type Goods, type Sku } from '../catalogue/catalogue.ts'

/** What customers have bought before the shop's start, by their id. */
const bought: Record<number, Record<string, number>> = {
  101: { 磷酸奥司他韦胶囊: 12, 首营资料代办: 1, 藿香正气口服液: 10, 乳清蛋白粉: 5 },
}

/** What is left of the goods, and what each customer has bought. */
export function createStock() {
  const left = new Map<number, number>()
  const purchases = new Map(
    Object.entries(bought).flatMap(([member_id, goods]) =>
      Object.entries(goods).map(([name, num]) => [`${member_id}-${goodsNamed(name).goods_id}`, num] as const),
    ),
  )
  return {
    of: ({ sku_id, stock }: Sku) => left.get(sku_id) ?? stock,
    purchased: ({ goods_id }: Goods, member_id?: number) => purchases.get(`${member_id}-${goods_id}`) ?? 0,
  }
}

/** How many units of a goods item have been sold in all. */
export const soldOf = ({ goods_id, pack = 1, labels }: Goods) =>
  ((goods_id * 7919) % 977) * pack * (labels?.includes('热销') ? 20 : 1)
