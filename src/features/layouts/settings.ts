import { assumedBlocks } from '../../assumed.ts'
import { optional } from '../../platform/json.ts'
import { noLink, type DiyLink } from '../../services/link.ts'

const link: DiyLink = noLink
const box = { marginTop: 0, backgroundColor: '' }
const titledLink = { title: '', link }

export type DiyPicture = typeof picture
/** `title` is the alternative text. The size is in pixels, or 0 when unknown. */
const picture = { imageUrl: '', imgWidth: 0, imgHeight: 0, ...titledLink }

type PromotionKind = 'Bargain' | 'Groupbuy' | 'Pinfan' | 'Pintuan' | 'Presale'

/** Some goods of a promotion. */
export type PromotionSettings = ReturnType<typeof promotion>
const promotion = (controller: PromotionKind) => ({
  ...box,
  controller,
  /** "diy" for the goods in `goodsId`, anything else for the first `goodsCount` of the promotion. */
  sources: '',
  goodsId: [''],
  goodsCount: 6,
  style: 1,
  /** 1: a row that scrolls sideways, 2: pages of three. */
  changeType: 1,
  /** The header's background in style 1. */
  bgSelect: '',
  /** The header's pictures and titles, by style. */
  list: [{ style: 1, imageUrl: '', title: '' }],
})

/** Where a block gets its goods or topics from. */
const source = {
  /** "label" or "category": all of the one given below. "diy": chosen ones. "activity": those of a promotion. Otherwise all. */
  sources: '',
  label_id: '',
  categoryId: '',
  goodsId: [''],
  /** 1 flash sale, 2 discount, 3 trade-up. */
  promotionType: 0,
}

/** A block with such a source. */
export type SourcedSettings = typeof sourced
const sourced = {
  ...box,
  ...source,
  goodsCount: 6,
  /** The title of the tabs that choose its source. */
  groupTitle: '',
  style: 1,
}

/** For a block with goods of one promotion in three styles. */
const offers = { ...box, goodsCount: 6, style: 1, bgSelect: '' }

/** The corner of the screen where buttons float above the page. */
const corner = {
  /** 1 left top, 2 right top, 3 left bottom, 4 right bottom. */
  bottomPosition: 0,
  /** Pixels from the bars at that edge. */
  btnBottom: '',
}

/**
 * The settings of a layout's blocks by `controller`, with their usual values: the examples by which a layout's entries
 * are read. Lengths are in points: the screen is 375 points wide.
 */
export const blockSettings = {
  Bargain: promotion('Bargain'),
  /** Coupons that can be received. */
  Coupon: { couponCount: 0 },
  /** Goods that distributors earn a commission with. `sources` is "diy" or "category", anything else for all. */
  FenxiaoGoodsList: { ...box, sources: '', goodsId: [''], categoryId: '', goodsCount: 6 },
  /** Buttons at a corner of the screen. The link name "KEFU" stands for the customer service. */
  FloatBtn: { ...corner, list: [{ imageUrl: '', link }] },
  /** The goods categories: how many levels of them, and which of three templates. */
  GoodsCategory: { level: 0, template: 0 },
  /** Goods in one or two columns, by `style`. */
  GoodsList: sourced,
  GraphicNav: {
    ...box,
    /** "fillet" for rounded corners. */
    navRadius: '',
    /** Entries per row. */
    showType: 4,
    /** "imageNavigation" for pictures above the texts, anything else for texts only. */
    selectedTemplate: '',
    textColor: '',
    list: [{ imageUrl: '', ...titledLink }],
  },
  Groupbuy: promotion('Groupbuy'),
  HorzBlank: { height: 0, backgroundColor: '', marginLeftRight: 0 },
  HorzLine: assumedBlocks.HorzLine,
  ImageAds: {
    marginTop: 0,
    /** "carousel-posters" for a carousel, anything else for a column of pictures. */
    selectedTemplate: '',
    /** The link names "PREVIEW" and "DOWNLOAD_APTITUDE" enlarge the picture and download the shop's licences. */
    list: [picture],
  },
  /** Tabs that choose the source of the blocks with their title as `groupTitle`. */
  ManyGoodsList: {
    marginTop: 0,
    title: '',
    /** The colours of the chosen tab's title, and behind its `desc`. */
    qxSelectColor: '',
    selectColor: '',
    list: [{ title: '', desc: '', ...source }],
  },
  /** Buttons at a corner of the screen that call a number. */
  MakeTel: { ...corner, list: [{ imageUrl: '', tel: '' }] },
  /** Articles: the latest `goodsCount`, or with "diy" as `sources` the ones whose ids are in `goodsId`. */
  Notes: {
    ...box,
    sources: '',
    goodsId: [''],
    goodsCount: 3,
    /** The heading, and the link to all notes. */
    list: optional({ title: '' }),
    titleTextColor: '',
    listMore: optional({ title: '' }),
    moreTextColor: '',
    /** Whether labels, readers and dates may show. */
    notesLabel: false,
    readNum: false,
    uploadTime: false,
  },
  /** Short notices that take turns. */
  Notice: assumedBlocks.Notice,
  Pinfan: promotion('Pinfan'),
  Pintuan: promotion('Pintuan'),
  Presale: promotion('Presale'),
  RichText: { ...box, ...assumedBlocks.RichText, padding: 0 },
  /** Pictures arranged in a rectangle. */
  RubikCube: {
    ...assumedBlocks.RubikCube,
    /**
     * "row-of-three", "row-of-four", "large-left" or "large-top"; "custom-rubik-cube" for `diyHtml` instead of pictures;
     * anything else for two in a row.
     */
    selectedTemplate: '',
    diyHtml: '',
  },
  Search: {
    ...box,
    ...assumedBlocks.Search,
    /** 1 for slightly rounded corners, anything else for round ends. */
    borderType: 2,
    textColor: '',
  },
  /** The flash sales of the day. */
  Seckill: { ...offers, list: [{ style: 1, imageUrl: '' }] },
  /** The chosen store, or the one whose page this is. It has no settings. */
  StoreInfo: {},
  /** A paragraph made of several parts, each with its own link. */
  Text: { ...box, ...assumedBlocks.Text },
  /** A row of text links. */
  TextNav: { ...box, ...assumedBlocks.TextNav },
  /** A heading with a control on each side. */
  Title: {
    ...box,
    ...assumedBlocks.Title,
    /** Without an address the left control goes back one screen. */
    leftLink: link,
  },
  /** Campaigns in four styles. */
  Topic: {
    ...sourced,
    /** "default" for a tag by the way in which a topic is recommended, "diy" for the picture. */
    goodsTag: '',
    tagImg: { imageUrl: '' },
  },
  /** Not a block: the screen shows it as tabs around all blocks. `title` is the name of the first tab. */
  TopCategory: { title: '' },
  Wholesale: {
    ...offers,
    /** For style 1. 1: a row that scrolls sideways, 2: pages of three. */
    changeType: 1,
    /** The heading. */
    list: { imageUrl: '', title: '' },
  },
}

export type BlockSettings = typeof blockSettings
