import type { Component } from 'vue'
import { lazyPart } from '@/ui/lazyPart'
import type { DiyLayout } from './contract'
import type { BlockSettings } from './settings'
import DiyGraphicNav from './blocks/diy-graphic-nav.vue'
import DiyHorzBlank from './blocks/diy-horz-blank.vue'
import DiyHorzLine from './blocks/diy-horz-line.vue'
import DiyImgAds from './blocks/diy-img-ads.vue'
import DiyNotice from './blocks/diy-notice.vue'
import DiyRichText from './blocks/diy-rich-text.vue'
import DiyRubikCube from './blocks/diy-rubik-cube.vue'
import DiySearch from './blocks/diy-search.vue'
import DiyText from './blocks/diy-text.vue'
import DiyTextNav from './blocks/diy-text-nav.vue'
import DiyTitle from './blocks/diy-title.vue'

/** What a block can receive besides its settings in `value`. */
export interface BlockContext {
  /** The whole layout, and the block's index in it. */
  diyData: DiyLayout
  position: number
  /** The customer's chosen store, or the one whose page this is. */
  storeId?: number | string
}

type View<Settings> = Component & (new (...given: never[]) => { $props: { value: Settings } })

interface Block<Settings> {
  view: View<Settings>
  /** Hides the block while this add-on is off. */
  addon?: string
  receives?: (keyof BlockContext)[]
  /** Only for a block that loads what it shows: its usual height in pixels, until the user scrolls near it. */
  height?: number
}

const DiyCoupon = lazyPart(() => import('./blocks/diy-coupon.vue'))
const DiyFenxiaoGoodsList = lazyPart(() => import('./goods/diy-fenxiao-goods-list.vue'))
const DiyFloatBtn = lazyPart(() => import('./corner/diy-float-btn.vue'))
const DiyGoodsLevelCategory = lazyPart(() => import('./category/diy-goods-level-category.vue'))
const DiyGoodsList = lazyPart(() => import('./goods/diy-goods-list.vue'))
const DiyMakeBtn = lazyPart(() => import('./corner/diy-make-btn.vue'))
const DiyManyGoodsList = lazyPart(() => import('./goods/diy-many-goods-list.vue'))
const DiyNotes = lazyPart(() => import('./blocks/diy-notes.vue'))
const DiyPromotion = lazyPart(() => import('./promotion/diy-promotion.vue'))
const DiySeckill = lazyPart(() => import('./promotion/diy-seckill.vue'))
const DiyTopicList = lazyPart(() => import('./goods/diy-topic-list.vue'))
const DiyWholeSale = lazyPart(() => import('./promotion/diy-whole-sale.vue'))
const QxStoreInfo = lazyPart(() => import('./blocks/qx-store-info.vue'))

/** The blocks by `controller`. An instance stays while its place in the layout holds the same kind of block. */
export const blocks: { [Controller in keyof BlockSettings]?: Block<BlockSettings[Controller]> } = {
  Bargain: { view: DiyPromotion, addon: 'bargain', height: 260 },
  Coupon: { view: DiyCoupon, addon: 'coupon', height: 104 },
  FenxiaoGoodsList: { view: DiyFenxiaoGoodsList },
  FloatBtn: { view: DiyFloatBtn },
  GoodsCategory: { view: DiyGoodsLevelCategory },
  GoodsList: { view: DiyGoodsList, receives: ['diyData'], height: 480 },
  GraphicNav: { view: DiyGraphicNav },
  Groupbuy: { view: DiyPromotion, addon: 'groupbuy', height: 260 },
  HorzBlank: { view: DiyHorzBlank },
  HorzLine: { view: DiyHorzLine },
  ImageAds: { view: DiyImgAds, receives: ['position'] },
  MakeTel: { view: DiyMakeBtn },
  ManyGoodsList: { view: DiyManyGoodsList },
  Notes: { view: DiyNotes, addon: 'notes', height: 600 },
  Notice: { view: DiyNotice },
  Pinfan: { view: DiyPromotion, addon: 'pinfan', height: 260 },
  Pintuan: { view: DiyPromotion, addon: 'pintuan', height: 260 },
  Presale: { view: DiyPromotion, addon: 'presale', height: 260 },
  RichText: { view: DiyRichText },
  RubikCube: { view: DiyRubikCube },
  Search: { view: DiySearch },
  Seckill: { view: DiySeckill, addon: 'seckill', height: 360 },
  StoreInfo: { view: QxStoreInfo, addon: 'store', receives: ['storeId'] },
  Text: { view: DiyText },
  TextNav: { view: DiyTextNav },
  Title: { view: DiyTitle },
  Topic: { view: DiyTopicList, receives: ['diyData'], height: 200 },
  Wholesale: { view: DiyWholeSale, addon: 'wholesale', height: 300 },
}
