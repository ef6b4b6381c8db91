import { goodsNamed, type Goods } from '../../catalogue/catalogue.ts'
import { linesOf, type OfferLine } from '../../catalogue/offers/offer.ts'

/** A campaign on a subject, which starts again every `days` days. */
export interface TopicOffer {
  topic_id: number
  name: string
  /** What its picture says below the name. */
  words: string
  /** The background of its goods. */
  colour: string
  days: number
  /** 1 new, 2 selected, 3 recommended, 0 none of these. */
  recommended: number
  /** The share of the price that is left to pay. */
  rate: number
  freeShipping?: boolean
  goods: Goods[]
  /** All sizes of its goods. */
  lines: OfferLine[]
  run: { hours: number; shift: number }
}

type Row = Omit<TopicOffer, 'topic_id' | 'goods' | 'lines' | 'run'>
const table: [Row, goods: string[]][] = [
  [
    {
      name: '秋冬呼吸健康',
      words: '止咳化痰 常备专场',
      colour: '#dcebfb',
      days: 7,
      recommended: 2,
      rate: 0.9,
      freeShipping: true,
    },
    ['川贝枇杷膏', '复方感冒灵颗粒', '布洛芬混悬液', '板蓝根颗粒'],
  ],
  [
    {
      name: '三高用药备货季',
      words: '慢病门店 一站备齐',
      colour: '#fbe4d9',
      days: 14,
      recommended: 3,
      rate: 0.88,
    },
    ['苯磺酸氨氯地平片', '阿托伐他汀钙片', '盐酸二甲双胍缓释片', '缬沙坦胶囊'],
  ],
  [
    {
      name: '道地药材节',
      words: '产地直采 批批检验',
      colour: '#f6ecd2',
      days: 10,
      recommended: 1,
      rate: 0.92,
    },
    ['枸杞子', '黄芪片', '当归片', '丹参片'],
  ],
  [
    {
      name: '家庭急救箱',
      words: '外伤护理 整箱更省',
      colour: '#dcf1e6',
      days: 30,
      recommended: 0,
      rate: 0.85,
      freeShipping: true,
    },
    ['碘伏消毒液', '防水创可贴', '弹性绷带', '医用纱布块'],
  ],
]

export const topics = table.map(([topic, names], index): TopicOffer => {
  const topic_id = index + 1
  const goods = names.map(goodsNamed)
  return {
    ...topic,
    topic_id,
    goods,
    lines: goods.flatMap((each, place) => linesOf(each, topic.rate, topic_id * 100 + place)),
    run: { hours: 24 * topic.days, shift: 24 * topic_id },
  }
})
