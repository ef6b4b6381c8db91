import type { ShopState } from '../../state.ts'
import { goodsNamed, mainSku, type Goods } from '../catalogue.ts'

/** A combination package. Amounts are in cents. */
export interface Package {
  bl_id: number
  name: string
  /** The share of the full price that is left to pay. */
  rate: number
  stock: number
  parts: { goods: Goods; num: number }[]
}

const table: [name: string, rate: number, stock: number, parts: Record<string, number>][] = [
  ['家庭常备药箱', 0.85, 60, { 布洛芬混悬液: 1, 蒙脱石散: 1, 碘伏消毒液: 1, 防水创可贴: 1 }],
  ['秋冬感冒组合', 0.88, 120, { 复方感冒灵颗粒: 2, 板蓝根颗粒: 1, 川贝枇杷膏: 1 }],
  ['三高管理组合', 0.9, 45, { 苯磺酸氨氯地平片: 2, 阿托伐他汀钙片: 1, 盐酸二甲双胍缓释片: 1 }],
  ['气血双补组合', 0.86, 30, { 黄芪片: 1, 当归片: 1, 枸杞子: 1 }],
  ['儿童补钙组合', 0.82, 8, { 儿童钙铁锌颗粒: 1, 维生素D滴剂: 1 }],
  ['感冒速备', 0.92, 0, { 复方感冒灵颗粒: 1, 对乙酰氨基酚片: 1 }],
]

export const packages = table.map(([name, rate, stock, parts], index): Package => ({
  bl_id: index + 1,
  name,
  rate,
  stock,
  parts: Object.entries(parts).map(([part, num]) => ({ goods: goodsNamed(part), num })),
}))

export const packagesWith = (goods: Goods) =>
  packages.filter(({ parts }) => parts.some((part) => part.goods === goods))

/** The price of a package's parts and of the whole, in cents. */
export function pricesOf({ parts, rate }: Package) {
  const prices = parts.map(({ goods }) => Math.round(mainSku(goods).price * rate))
  const sum = (amounts: number[]) =>
    amounts.reduce((total, amount, index) => total + amount * (parts[index]?.num ?? 0), 0)
  return { prices, reduced: sum(prices), full: sum(parts.map(({ goods }) => mainSku(goods).price)) }
}

/** How many packages can be supplied: from their own stock, and from that of their goods. */
export const packagesLeft = (pack: Package, { stock }: Pick<ShopState, 'stock'>) =>
  Math.max(
    Math.min(
      stock.of(pack),
      ...pack.parts.map(({ goods, num }) => Math.floor(stock.of(mainSku(goods)) / num)),
    ),
    0,
  )
