import { toCents } from '../../../src/services/money.ts'
import { goodsNamed, type Goods, type Sku } from '../../catalogue/catalogue.ts'

/** Any `num` units of some goods for one price, in cents. */
interface BaleOffer {
  id: number
  name: string
  num: number
  price: number
  goods: Goods[]
  /** The sizes of the goods that take part. */
  skus: Sku[]
  /** 0 not begun, 1 running, 2 closed. */
  status: 0 | 1 | 2
  run: { hours: number; shift: number }
}

const table: [name: string, num: number, yuan: number, goods: string[], status?: BaleOffer['status']][] = [
  ['感冒护理任选', 3, 29.9, ['复方感冒灵颗粒', '对乙酰氨基酚片', '医用纱布块', '热敷贴', '菊花决明子茶']],
  ['营养保健任选', 2, 59, ['维生素E软胶囊', '碳酸钙D咀嚼片', '儿童钙铁锌颗粒', '液体钙软胶囊']],
  ['家庭护理任选', 4, 39.9, ['医用纱布块', '热敷贴', '弹性绷带'], 0],
  ['清凉一夏任选', 2, 19.9, ['藿香正气口服液', '菊花决明子茶'], 2],
]

/** Sizes that are too expensive for any of the bales. */
const excluded = ['8cm×8cm×100片']

export const bales = table.map(([name, num, yuan, names, status = 1], index): BaleOffer => {
  const goods = names.map(goodsNamed)
  return {
    id: index + 1,
    name,
    num,
    price: toCents(yuan),
    goods,
    skus: goods.flatMap(({ skus }) => skus).filter(({ values }) => !excluded.includes(values.join('/'))),
    status,
    run: { hours: 120, shift: 48 * index },
  }
})
