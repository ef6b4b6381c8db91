import { goodsNamed, type Goods } from '../catalogue.ts'

/**
 * Goods that are only sold together. With every `count` units of the main goods, the customer has to buy each of the
 * `others` in its own `count`.
 */
export interface TieIn {
  main: Goods
  count: number
  others: { goods: Goods; count: number }[]
}

const tieIn = (main: string, count: number, others: Record<string, number>): TieIn => ({
  main: goodsNamed(main),
  count,
  others: Object.entries(others).map(([name, each]) => ({ goods: goodsNamed(name), count: each })),
})

const tieIns = [
  tieIn('布地奈德鼻喷雾剂', 2, { 鼻炎康片: 1 }),
  tieIn('葡萄糖酸锌口服液', 3, { 富马酸亚铁颗粒: 1, 复合维生素B片: 1 }),
  tieIn('三七粉', 2, { 蒲公英: 1 }),
]

export const tieInOf = (goods: Goods) => tieIns.find(({ main }) => main === goods)

/** The tie-in in which a goods item is one of the `others`. Such goods can't be bought by themselves. */
export const tiedTo = (goods: Goods) =>
  tieIns.find(({ others }) => others.some((other) => other.goods === goods))
