import type { StoreNote } from '../../src/features/notes/contract.ts'

type Row = Pick<StoreNote, 'note_type' | 'note_title' | 'note_abstract' | 'goods_highlights'> & {
  pictures: string[]
}

const rows: Row[] = [
  {
    note_type: 'goods_item',
    note_title: '阿莫西林胶囊：基层抗感染的常备之选',
    note_abstract: '规格齐全、效期新，整件发货更省心；储存避光、密封，凭处方销售。',
    goods_highlights: '效期新,整件优惠',
    pictures: ['上新推荐_抗感染常备药'],
  },
  {
    note_type: 'shop_said',
    note_title: '冷链药品是怎样送到您手里的',
    note_abstract: '从出库预冷到签收测温，全程 2～8℃，每一箱都有温度记录可查。',
    goods_highlights: '冷链,可追溯',
    pictures: ['出库预冷', '途中测温', '签收核验', '记录可查'],
  },
  {
    note_type: 'shop_said',
    note_title: '首营资料准备清单，一次通过不返工',
    note_abstract: '营业执照、经营许可证、委托书……照着清单准备，当天就能审核完。',
    goods_highlights: '',
    pictures: ['首营资料清单_一次通过'],
  },
  {
    note_type: 'goods_item',
    note_title: '当季枸杞到货，粒大色正',
    note_abstract: '产地直采，每批附检验报告，适合药店做养生专柜。',
    goods_highlights: '产地直采',
    pictures: ['当季枸杞_产地直采'],
  },
]

const day = 86_400

/** Articles for the shop's customers, the latest first. */
export const notes: StoreNote[] = rows.map(({ pictures, ...row }, index) => ({
  ...row,
  note_id: index + 1,
  status: 1,
  cover_type: pictures.length > 1 ? 1 : 0,
  cover_img: pictures
    .map((words) => `upload/advert/${pictures.length > 1 ? '220x210' : '710x300'}/${words}.jpg`)
    .join(),
  create_time: Math.floor(Date.now() / 1000) - (3 * index + 1) * day,
  upload_time: 0,
  is_show_release_time: 1,
  is_show_read_num: index === 2 ? 0 : 1,
  initial_read_num: 300 - 60 * index,
  read_num: 27 * (index + 1),
}))
