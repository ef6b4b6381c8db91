import { toCents } from '../../../src/services/money.ts'
import { goodsNamed, mainSku, type Sku } from '../catalogue.ts'

/** A goods item in one of the promotions that have lists, screens and prices of their own. */
export interface CampaignOffer {
  /** The promotion's own id. */
  id: number
  sku: Sku
  /** In cents. */
  price: number
  /** Units sold this way. */
  sold: number
}

/** The promotion's price in yuan; for bargains the lowest, for presales the deposit. */
const offers = (prices: Record<string, number>): CampaignOffer[] =>
  Object.entries(prices).map(([name, yuan], index) => ({
    id: index + 1,
    sku: mainSku(goodsNamed(name)),
    price: toCents(yuan),
    sold: 326 - 37 * index,
  }))

export const groupbuys = offers({
  免洗手消毒凝胶: 9.9,
  一次性医用口罩: 7.5,
  复方感冒灵颗粒: 9.8,
  阿莫西林胶囊: 5.9,
  医用纱布块: 8.8,
  热敷贴: 8.6,
  丹参片: 18.8,
})

export const pintuans = offers({
  碳酸钙D咀嚼片: 25.8,
  川贝枇杷膏: 19.9,
  健胃消食片: 6.5,
  枸杞子: 13.8,
  弹性绷带: 4.9,
  多种维生素矿物质片: 45,
})

export const pinfans = offers({
  红枣姜茶: 13.9,
  菊花决明子茶: 15.9,
  维生素E软胶囊: 16.8,
  板蓝根颗粒: 9.9,
  儿童钙铁锌颗粒: 29.9,
})

export const bargains = offers({
  乳清蛋白粉: 59,
  护腰带: 29.9,
  深海鱼油软胶囊: 39,
  西洋参片: 29.9,
  儿童钙铁锌颗粒: 19.9,
  婴儿护臀膏: 9.9,
})

export const presales = offers({
  流感抗原检测试剂: 20,
  智能分药盒: 10,
  春季新采菊花: 15,
})
