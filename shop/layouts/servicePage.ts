/*
 * Puts together the service page and the pages of the stores from the helpers in parts.ts. The
 * pages are constants, built once when the module loads, so whoever reads them shares the same
 * objects. The order of the blocks in a list is their order in the layout.
 */
import type { DiyEntry } from '../../src/features/layouts/contract.ts'
import { advert, block, caption, goodsList, link, page, promotion } from './parts.ts'

/**
 * Notes picked by id need both `sources` and `goodsId`: [2, 3] gives 'diy' with ['2', '3'], while
 * no ids give an empty source and an empty list.
 */
const notes = (title: string, chosen: number[] = []) =>
  block('Notes', {
    sources: chosen.length ? 'diy' : '',
    goodsId: chosen.map(String),
    goodsCount: 2,
    list: { title },
    titleTextColor: '#1f2329',
    listMore: { title: '全部笔记' },
    moreTextColor: '#686f78',
    notesLabel: true,
    readNum: true,
    uploadTime: true,
  })

const icon = (name: string) => `upload/entry/${name}.png`

/** A store, what it offers, and the ways to reach the staff. */
export const servicePage = page('门店服务', [
  block('StoreInfo', {}),
  block('Coupon', { couponCount: 6 }),
  block('TextNav', {
    marginTop: 4,
    textColor: '#1264c8',
    list: [{ title: '切换门店', link: link('门店列表', '/otherpages/index/storelist/storelist') }],
  }),
  notes('掌柜笔记'),
  block('FloatBtn', {
    bottomPosition: 4,
    btnBottom: '20',
    list: [
      { imageUrl: icon('领券'), link: link('领券中心', '/otherpages/goods/coupon/coupon') },
      // Only in the top left corner would this button follow its link.
      { imageUrl: '', link: link('KEFU', '/otherpages/help/list/list') },
    ],
  }),
  block('MakeTel', {
    bottomPosition: 3,
    btnBottom: '20',
    list: [{ imageUrl: icon('电话'), tel: '400-000-0000' }],
  }),
])

/**
 * Puts the store's details first, so `blocks` must not bring a StoreInfo of their own.
 * `DIY_STORE_1` calls `page` directly and therefore lists that block itself.
 */
const storePage = (title: string, blocks: DiyEntry[]) => {
  // `page` sets the usual grey background. The white one has to be spread after `global` to win.
  const { global, value } = page(title, [block('StoreInfo', {}), ...blocks])
  return { global: { ...global, bgColor: '#ffffff' }, value }
}

/** The pages of the stores, by the names of their layouts. */
export const storePages = {
  DIY_STORE_1: page('西湖提货点', [
    block('StoreInfo', {}),
    block('Coupon', { couponCount: 3 }),
    caption('到店自提推荐'),
    promotion('Groupbuy', '限量团购'),
  ]),
  DIY_STORE_2: storePage('城北提货点', [
    block('ImageAds', { marginTop: 8, list: [advert('城北提货点_当日下单次日可提', goodsList('西药'))] }),
    notes('掌柜笔记', [2, 3]),
  ]),
  DIY_STORE_3: storePage('滨江提货点', [block('Coupon', { couponCount: 3 })]),
}
