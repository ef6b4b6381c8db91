import { goodsNamed, type Goods } from '../catalogue.ts'
import { currentRun, slotAt, slotEnd } from './periods.ts'

/** A discount or a flash sale of a goods item. */
interface SpecialOffer {
  kind: 'discount' | 'seckill'
  /** The share of the price that is left to pay. */
  rate: number
  /** The least quantity, the most units at this price (0 for no limit), and the multiple that gets it. */
  from: number
  limit: number
  multiple: number
  /** In seconds. */
  end: number
}

type Rules = Partial<Pick<SpecialOffer, 'from' | 'limit' | 'multiple'>>

const plain = { from: 1, limit: 0, multiple: 1 }

/** The run of each discount begins a little later than that of the one before. */
const discounts: [name: string, rate: number, rules?: Rules][] = [
  ['布洛芬缓释胶囊', 0.85],
  ['川贝枇杷膏', 0.9, { limit: 20 }],
  ['玻璃酸钠滴眼液', 0.88, { from: 2 }],
  ['铝碳酸镁咀嚼片', 0.8, { from: 2, limit: 30 }],
  ['黄芪片', 0.92, { multiple: 5 }],
  ['碳酸钙D咀嚼片', 0.85, { multiple: 3, limit: 30 }],
  ['六味地黄丸', 0.9],
  ['缬沙坦胶囊', 0.86, { limit: 50 }],
  ['藿香正气口服液', 0.75, { limit: 10 }],
  ['甲钴胺片', 0.9],
  ['枸杞子', 0.88, { from: 3 }],
  ['雾化器', 0.9],
  ['弹性绷带', 0.8, { multiple: 2 }],
  ['乳清蛋白粉', 0.85, { limit: 5 }],
  ['药师继续教育课程', 0.8],
]

/** Flash sales, with the slots of the day in which they run. */
const flashSales: [name: string, rate: number, slots: number[], rules?: Rules][] = [
  ['健胃消食片', 0.7, [0, 2, 4], { limit: 20 }],
  ['苯磺酸氨氯地平片', 0.75, [1, 3, 5], { limit: 30 }],
  ['维生素C片', 0.7, [0, 1, 2, 3, 4, 5], { from: 10, limit: 50 }],
  ['金银花', 0.8, [0, 2, 3, 5]],
  ['防水创可贴', 0.65, [1, 2, 4, 5], { from: 5, limit: 40 }],
  ['布洛芬混悬液', 0.8, [0, 3, 4], { limit: 10 }],
  ['深海鱼油软胶囊', 0.7, [1, 2, 5], { limit: 6 }],
]

/** The discount of these goods ends every hour, so that the end can be tried. */
const hourly = goodsNamed('红枣姜茶')

const discountOf = new Map(
  discounts.map(([name, rate, rules], index) => [
    goodsNamed(name),
    { rate, ...plain, ...rules, run: { hours: 72, shift: (index * 72) / discounts.length } },
  ]),
)
discountOf.set(hourly, { rate: 0.7, ...plain, run: { hours: 1, shift: 0 } })

const flashSaleOf = new Map(
  flashSales.map(([name, rate, slots, rules]) => [goodsNamed(name), { rate, slots, ...plain, ...rules }]),
)

export function specialOf(goods: Goods, now: number): SpecialOffer | undefined {
  const flashSale = flashSaleOf.get(goods)
  if (flashSale?.slots.includes(slotAt(now))) return { kind: 'seckill', ...flashSale, end: slotEnd(now) }
  const discount = discountOf.get(goods)
  return discount && { kind: 'discount', ...discount, end: currentRun(now, discount.run).end }
}

/** The slot of a goods item's flash sale: the current one, otherwise the next of the day, otherwise the last. */
export function flashSaleSlot(goods: Goods, now: number) {
  const slots = flashSaleOf.get(goods)?.slots ?? []
  return slots.find((slot) => slot >= slotAt(now)) ?? slots.at(-1)
}
