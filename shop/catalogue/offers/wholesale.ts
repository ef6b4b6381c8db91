import { goodsNamed, type Goods } from '../catalogue.ts'

/** The share of the price that is left to pay, by the quantity from which it applies. */
const table: Record<string, Record<number, number>> = {
  板蓝根颗粒: { 20: 0.95, 100: 0.9, 300: 0.84 },
  一次性医用口罩: { 50: 0.92, 200: 0.85, 500: 0.78 },
  阿莫西林胶囊: { 10: 0.96, 50: 0.9 },
  '75%酒精消毒液': { 60: 0.94, 240: 0.88 },
  当归片: { 5: 0.97, 20: 0.92 },
  丹参片: { 10: 0.95, 30: 0.9 },
  西瓜霜润喉片: { 50: 0.93, 200: 0.86 },
  医用纱布块: { 10: 0.95, 40: 0.88 },
}

/** The most units at the price of a step. */
const limits: Record<string, number> = { 当归片: 60, 西瓜霜润喉片: 400 }

const steps = new Map(
  Object.entries(table).map(([name, rates]) => [
    goodsNamed(name),
    Object.entries(rates).map(([from, rate]) => ({ from: Number(from), rate, limit: limits[name] ?? 0 })),
  ]),
)

/** The wholesale prices, by rising quantity. */
export const wholesaleOf = (goods: Goods) => steps.get(goods)
