import { toCents } from '../../../src/services/money.ts'
import { goodsNamed, type Goods } from '../../catalogue/catalogue.ts'

/** Any `num` units of some goods for one price, in cents. */
export interface BaleOffer {
  id: number
  name: string
  num: number
  price: number
  goods: Goods[]
  run: { hours: number; shift: number }
}

const table: [name: string, num: number, yuan: number, goods: string[]][] = [
  ['感冒护理任选', 3, 29.9, ['复方感冒灵颗粒', '对乙酰氨基酚片', '医用纱布块', '热敷贴', '菊花决明子茶']],
  ['营养保健任选', 2, 59, ['维生素E软胶囊', '碳酸钙D咀嚼片', '儿童钙铁锌颗粒', '液体钙软胶囊']],
]

export const bales = table.map(([name, num, yuan, goods], index): BaleOffer => ({
  id: index + 1,
  name,
  num,
  price: toCents(yuan),
  goods: goods.map(goodsNamed),
  run: { hours: 120, shift: 48 * index },
}))
