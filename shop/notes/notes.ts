/*
 * Builds the articles once, when the module loads. A row holds only what differs from article to
 * article; its position supplies the id, the dates and the counts, so the order of the rows is
 * data too. Pictures and paragraphs are joined into the strings that the app gets, and names of
 * goods become goods of the catalogue. `group` stays on each note, as the notes page filters by
 * it.
 */
import type { StoreNote } from '../../src/features/notes/contract.ts'
import { goodsNamed } from '../catalogue/catalogue.ts'

type Row = Pick<StoreNote, 'note_type' | 'note_title' | 'note_abstract' | 'goods_highlights'> & {
  /**
   * A `group_id` from `groups`.
   */
  group: number
  /**
   * File names without folder or extension. A single one becomes a large cover, several become
   * small ones.
   */
  pictures: string[]
  paragraphs: string[]
  goods: string[]
}

/**
 * Ids start at 1, because the notes page takes 0 for all groups. Putting the names in another
 * order would move the articles to other groups.
 */
export const groups = ['新品推荐', '经营指南', '用药知识'].map((group_name, index) => ({
  group_id: index + 1,
  group_name,
}))

/**
 * A row inserted at the top shifts the ids of all the others, and likes, which are stored by note
 * id, would then belong to different articles.
 */
const rows: Row[] = [
  {
    group: 1,
    note_type: 'goods_item',
    note_title: '阿莫西林胶囊：基层抗感染的常备之选',
    note_abstract: '规格齐全、效期新，整件发货更省心；储存避光、密封，凭处方销售。',
    goods_highlights: '效期新,整件优惠',
    pictures: ['上新推荐_抗感染常备药'],
    paragraphs: [
      '阿莫西林胶囊是门诊和药店最常用的抗感染药之一。本批次效期均在 20 个月以上。',
      '按整件购买更划算，随货附同批号检验报告。销售时请核对处方并做好登记。',
    ],
    goods: ['阿莫西林胶囊'],
  },
  {
    group: 2,
    note_type: 'shop_said',
    note_title: '冷链药品是怎样送到您手里的',
    note_abstract: '从出库预冷到签收测温，全程 2～8℃，每一箱都有温度记录可查。',
    goods_highlights: '冷链,可追溯',
    pictures: ['出库预冷', '途中测温', '签收核验', '记录可查'],
    paragraphs: [
      '冷藏药品装箱前，保温箱和冰排都要预冷。箱内温度稳定后才允许装车。',
      '运输途中每 5 分钟记录一次温度，签收时可以当场打印。',
      '如果记录超出 2～8℃，请拒收并联系客服，我们会重新发货。',
    ],
    goods: ['益生菌冻干粉'],
  },
  {
    group: 2,
    note_type: 'shop_said',
    note_title: '首营资料准备清单，一次通过不返工',
    note_abstract: '营业执照、经营许可证、委托书……照着清单准备，当天就能审核完。',
    goods_highlights: '',
    pictures: ['首营资料清单_一次通过'],
    paragraphs: [
      '1. 营业执照和药品经营许可证：加盖公章，拍清四角。',
      '2. 采购委托书：写明被委托人、期限和采购范围。',
      '3. 被委托人身份证正反面。资料齐全时，审核通常在当天完成。',
    ],
    goods: ['首营资料代办'],
  },
  {
    group: 1,
    note_type: 'goods_item',
    note_title: '当季枸杞到货，粒大色正',
    note_abstract: '产地直采，每批附检验报告，适合药店做养生专柜。',
    goods_highlights: '产地直采',
    pictures: ['当季枸杞_产地直采'],
    paragraphs: ['今年的头茬枸杞已经入库，颗粒均匀，色泽自然。', '适合搭配菊花、红枣做养生专柜陈列。'],
    goods: [],
  },
  {
    group: 3,
    note_type: 'shop_said',
    note_title: '换季感冒用药怎么备货',
    note_abstract: '退热、止咳、清热解毒三类搭配，动销更快，也减少断货。',
    goods_highlights: '换季备货',
    pictures: ['换季备货_感冒用药'],
    paragraphs: [
      '换季时咨询最多的是发热、咳嗽和咽痛。三类药各备两到三个品种，就能覆盖大多数需求。',
      '复方感冒药常含对乙酰氨基酚，请提醒顾客不要重复服用。',
    ],
    goods: ['布洛芬缓释胶囊', '急支糖浆', '板蓝根颗粒'],
  },
]

const day = 86_400
/** Shortly after midnight: read in a different time zone, the day would be wrong. */
const today = new Date().setHours(0, 30, 0, 0) / 1000
/**
 * Three days lie between articles: index 0 is one day old, index 1 four days, index 2 seven.
 */
const createdAt = (index: number) => today - (3 * index + 1) * day

/** Articles for the shop's customers, the latest first. */
export const notes = rows.map(({ pictures, paragraphs, goods, ...row }, index) => ({
  ...row,
  note_id: index + 1,
  note_content: paragraphs.map((text) => `<p>${text}</p>`).join(''),
  goods: goods.map(goodsNamed),
  status: 1,
  cover_type: pictures.length > 1 ? 1 : 0,
  cover_img: pictures
    .map((words) => `upload/advert/${pictures.length > 1 ? '220x210' : '710x300'}/${words}.jpg`)
    .join(),
  create_time: createdAt(index),
  /** One was written a day before it was published. */
  upload_time: index === 1 ? createdAt(index) + day : 0,
  is_show_release_time: 1,
  is_show_read_num: index === 2 ? 0 : 1,
  initial_read_num: 300 - 60 * index,
  read_num: 27 * (index + 1),
  is_show_dianzan_num: 1,
  initial_dianzan_num: 20 + 7 * index,
}))
