/*
 * Checks for many components that new props reach the screen without a new mount. Each row of the
 * table names a component and gives two sets of props; the test draws the first, hands over the
 * second and expects a different result. The helpers above the table build such pairs, passing raw
 * shop data through `readAs` to get the form the components take. A component that copied its
 * props once in `setup` and drew only the copy would fail its row.
 */
import { expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { mountWithProps } from '@tests/mount'
import { categoryTree } from '@/features/goods/categoryContract'
import { noGoods } from '@/features/goods/contract'
import LikeButton from '@/features/notes/like-button.vue'
import NoteCard from '@/features/notes/note-card.vue'
import { notesPage } from '@/features/notes/contract'
import { noTopic } from '@/features/promotions/topic/contract'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import DiyGraphicNav from './blocks/diy-graphic-nav.vue'
import DiyHorzLine from './blocks/diy-horz-line.vue'
import DiyImgAds from './blocks/diy-img-ads.vue'
import DiySearch from './blocks/diy-search.vue'
import DiyTextNav from './blocks/diy-text-nav.vue'
import DiyText from './blocks/diy-text.vue'
import DiyTitle from './blocks/diy-title.vue'
import CategoryAdvert from './category/CategoryAdvert.vue'
import CategoryChooser from './category/CategoryChooser.vue'
import CategoryTiles from './category/category-tiles.vue'
import { noGlobal } from './contract'
import DiyFloatBtn from './corner/diy-float-btn.vue'
import DiyMakeBtn from './corner/diy-make-btn.vue'
import TopicCard from './goods/TopicCard.vue'
import BlockFrame from './promotion/BlockFrame.vue'
import OfferCard from './promotion/OfferCard.vue'
import PromotionCard from './promotion/PromotionCard.vue'
import QxNavbar from './qx-navbar.vue'
import { blockSettings, type BlockSettings } from './settings'
import CategoryGoodsCard from './tabs/CategoryGoodsCard.vue'

/**
 * The number goes into title, picture, width and link, so that two entries differ: `entry(2)` has
 * the title 专区2, the picture upload/2.png and the width 200.
 */
const entry = (id: number) => ({
  title: `专区${id}`,
  imageUrl: `upload/${id}.png`,
  imgWidth: 100 * id,
  imgHeight: 100,
  link: { name: `链接${id}`, wap_url: '/pages/goods/list/list' },
})
const look = { marginTop: 8, backgroundColor: '#222222', textColor: '#d8232a' }

/** The settings of a block in two layouts. */
function settings(controller: keyof BlockSettings, more: object = {}) {
  // The first layout has one entry and no look; the second has two other entries, the look and
  // whatever `more` adds. `more` is spread last, so a `list` in it takes the place of the two
  // entries, as for `MakeTel`.
  const both = [{ list: [entry(1)] }, { ...look, list: [entry(2), entry(3)], ...more }]
  return both.map((each) => ({ value: readAs(each, blockSettings[controller]) }))
}

const sale_control = { view_price: true, is_member_by: true }
/**
 * The second item differs in name, price and picture, and its `sale_control` leaves out both
 * flags.
 */
const goods = [
  { sku_id: 1, goods_name: '枸杞子', price: '100.00', sale_control },
  { sku_id: 2, goods_name: '菊花', price: '89.00', goods_image: 'upload/a.png', sale_control: {} },
].map((each) => ({ goods: readAs(each, noGoods) }))
/**
 * The second note also switches on the like and its two counters, which the first leaves to the
 * defaults of the contract.
 */
const notes = readAs(
  {
    list: [
      { note_id: 1, note_title: '枸杞' },
      {
        note_id: 2,
        note_title: '菊花',
        goods_highlights: '粒大',
        is_dianzan: 1,
        is_show_dianzan_num: 1,
        dianzan_num: 3,
        is_show_read_num: 1,
      },
    ],
  },
  notesPage.data,
)?.list.map((note) => ({ note }))
/**
 * One category, then two. The table uses the index of each set for a further prop that changes
 * with it.
 */
const categories = [['感冒'], ['肠胃', '心脑']].map((names) => ({
  categories: readAs(
    names.map((category_name) => ({ category_name })),
    categoryTree.data,
  ),
}))
const card = { name: '口罩', pictures: 'upload/a.png', price: '￥89.00', open: () => undefined }

// Indexes serve as props: the chooser goes from `chosen` 0 without `hasAll` to `chosen` 1 with it,
// the tiles from no pictures to pictures, and the offer card from layout 2 at ￥0.00 to layout 3 at
// ￥1.00, closed. Where a row changes several props at once, it proves that something follows, not
// that each prop does.
test.each<[string, Component, (object | undefined)[] | undefined]>([
  ['a menu', DiyGraphicNav, settings('GraphicNav', { showType: 3, selectedTemplate: 'imageNavigation' })],
  ['a line', DiyHorzLine, settings('HorzLine', { borderStyle: 'dashed' })],
  ['an advert', DiyImgAds, settings('ImageAds')],
  ['the search box', DiySearch, settings('Search', { title: '找药品', borderType: 1 })],
  ['a row of links', DiyTextNav, settings('TextNav')],
  ['a paragraph', DiyText, settings('Text', { textAlign: 'center', fontSize: 20 })],
  ['a heading', DiyTitle, settings('Title', { title: '专区', rightText: '更多', leftText: '上一页' })],
  ['a floating button', DiyFloatBtn, settings('FloatBtn', { bottomPosition: 4, btnBottom: '20' })],
  ['a button for calls', DiyMakeBtn, settings('MakeTel', { bottomPosition: 1, list: [{ tel: '120' }] })],
  ['the advert of a category', CategoryAdvert, [{ path: '' }, { path: 'upload/a.png' }]],
  [
    'the choice of categories',
    CategoryChooser,
    categories.map((each, chosen) => ({ ...each, chosen, hasAll: chosen > 0 })),
  ],
  [
    'the tiles of categories',
    CategoryTiles,
    categories.map((each, pictures) => ({ ...each, level: 2, pictures: !!pictures })),
  ],
  [
    'the card of a campaign',
    TopicCard,
    [1, 3].map((style) => ({
      topic: { ...noTopic, topic_name: `专场${style}`, recommend_way: 1 },
      value: readAs({ style, goodsTag: 'default' }, blockSettings.Topic),
    })),
  ],
  [
    'the frame of a promotion',
    BlockFrame,
    [
      { value: look, label: '拼团', headings: [] },
      { value: { ...look, marginTop: 0 }, label: '砍价', headings: [entry(1)], more: '更多', scheme: 'red' },
    ],
  ],
  [
    'the card of an offer',
    OfferCard,
    goods.map((each, index) => ({
      ...each,
      prices: [{ price: `￥${index}.00` }],
      layout: index + 2,
      closed: index > 0,
    })),
  ],
  [
    'the card of a promotion',
    PromotionCard,
    [
      { card, block: {}, layout: 1 },
      {
        card: { ...card, name: '纱布', price: '￥9.00', oldPrice: '￥10.00', count: '已售3件', note: '返券' },
        block: { button: '去拼团' },
        layout: 2,
      },
    ],
  ],
  [
    'the bar above a page',
    QxNavbar,
    [{ globalS: noGlobal }, { globalS: { ...noGlobal, topNavColor: '#d8232a', textNavColor: '#ffffff' } }],
  ],
  ['the card of goods in a category', CategoryGoodsCard, goods],
  ['the card of a note', NoteCard, notes],
  ['the button to like a note', LikeButton, notes],
])('when the shop sends something new, %s on an open screen shows it', async (_, component, props = []) => {
  // The token and the two browser features are set before mounting, so that a component that reads
  // them in `setup` finds them.
  renewToken('abc')
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  vi.stubGlobal('CSS', { supports: () => true })
  // A row without props would compare two empty sets, which don't differ, so it fails instead of
  // passing unseen.
  const [first = {}, next = {}] = props
  const show = mountWithProps(component, first)
  const before = await show(first)
  // `show` belongs to the component mounted above, so this is an update and not a second mount.
  expect(await show(next)).not.toEqual(before)
})
