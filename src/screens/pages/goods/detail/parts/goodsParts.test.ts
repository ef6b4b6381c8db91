/*
 * Mounts the smaller parts of the goods screen one by one and compares their text, with whitespace
 * removed, to what a customer should read. Parts that take a goods record are driven by one table,
 * in which a case gives just the fields it is about. Parts that load their own data get it from
 * answer, which logs a member in and stubs fetch by the end of the path. Answers may be promises,
 * so a test can look at a part while its request is still pending.
 */
import type { Component } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import AttributeRow from '@/features/goods/detail/blocks/attribute-row.vue'
import GoodsServices from '@/features/goods/detail/blocks/goods-services.vue'
import { noGoodsRecord } from '@/features/goods/detailContract'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { beginLogin, endLogin } from '@/services/session'
import BundlingGoods from './BundlingGoods.vue'
import CouponBadge from './CouponBadge.vue'
import GoodsBundlings from './GoodsBundlings.vue'
import GoodsCoupons from './GoodsCoupons.vue'
import GoodsReductions from './GoodsReductions.vue'
import InsuranceCode from './InsuranceCode.vue'
import MemberCardOffer from './MemberCardOffer.vue'
import QxFenxiaoGoodsDetail from './QxFenxiaoGoodsDetail.vue'
import QxGoodsPromotion from './QxGoodsPromotion.vue'
import TieInGoods from './TieInGoods.vue'
import TradeUpOffers from './TradeUpOffers.vue'
import WholesaleTiers from './WholesaleTiers.vue'

/**
 * These three differ in what the customer may see: prices with the right to buy, prices without
 * it, and a message in place of the price.
 */
const all = { sale_control: { view_price: 1, is_member_by: 1 } }
const looking = { sale_control: { view_price: 1, is_member_by: 0 } }
const waiting = { sale_control: { not_buy_msg: '资质审核中' } }
const tiers = {
  promotion_label: 'wholesale',
  promotion_info: {
    price_json: [
      { num: 10, price: '9.00' },
      { num: 50, price: '8.00' },
    ],
  },
  unit: '盒',
}

/**
 * Both tiers in one string, as textOf joins them: the price comes first, then the number from
 * which it applies.
 */
const tierTexts = '阶梯价￥9.0010盒起批￥8.0050盒起批'

/**
 * Here count is how many of the main goods must be bought, and num is how many of the tea come
 * with them. The price is for one unit, so the offer reads 2 x 4.90 = 9.80 for 2包.
 */
const tea = {
  goods_id: 8,
  count: 5,
  num: 2,
  price: '4.90',
  unit: '包',
  sku_name: '菊花茶30袋',
  goods: { goods_name: '菊花茶' },
}
/**
 * The entry with pid 0 is the goods on the screen itself, and its count becomes the 买2 of the
 * text. Entries with another pid are what must be bought along with it.
 */
const own = { pid: 0, count: 2 }
const cotton = { count: 3, goods: { goods_name: '棉签' } }

const textOf = (page: HTMLElement) => page.textContent.replace(/\s/g, '')

// The fields are spread in order, so a later one replaces an earlier one. A ladder takes its
// numbers from ladder_json instead of count, num and price: 6 x 2.50 = 15.00 from 20盒. A coupon
// price of 0.00, a label other than wholesale and a missing yibao_type each leave the part empty.
test.each<[string, Component, object, string]>([
  ['the price after coupons', CouponBadge, { coupon_price: '9.50', ...all }, '最大优惠价￥9.50'],
  ['no coupons', CouponBadge, { coupon_price: '0.00', ...all }, ''],
  ['hidden coupons', CouponBadge, { coupon_price: '9.50', ...waiting }, '最大优惠价￥无权查看'],
  [
    'coupons, if the customer may only look',
    CouponBadge,
    { coupon_price: '9.50', ...looking },
    '最大优惠价￥9.50',
  ],
  ['wholesale prices, if the customer may only look', WholesaleTiers, { ...tiers, ...looking }, tierTexts],
  ['wholesale prices', WholesaleTiers, { ...tiers, ...all }, tierTexts],
  [
    'hidden prices',
    WholesaleTiers,
    { ...tiers, ...waiting },
    '阶梯价￥资质审核中10盒起批￥资质审核中50盒起批',
  ],
  ['former wholesale prices', WholesaleTiers, { ...tiers, promotion_label: 'discount', ...all }, ''],
  [
    'how many of the trade-ups to choose',
    TradeUpOffers,
    {
      unit: '盒',
      get_free_goods: { goods_range: 2, getFreeGoods: [tea, { ...tea, goods_id: 9, count: 12 }] },
    },
    '换购：以下商品任选2种' +
      '菊花茶单次购买本商品5盒+9.80元换购2包菊花茶30袋菊花茶单次购买本商品12盒+9.80元换购2包菊花茶30袋',
  ],
  [
    'that only one of the trade-ups can be chosen',
    TradeUpOffers,
    { get_free_goods: { goods_range: 1, getFreeGoods: [] } },
    '换购：以下商品任选1种',
  ],
  [
    'the code of the medical insurance',
    InsuranceCode,
    { yibao_type: '甲类', yibao_no: 'X99' },
    '医保编码：X99复制甲类',
  ],
  ['no code without a category', InsuranceCode, { yibao_no: 'X99' }, ''],
  [
    'each step of a trade-up',
    TradeUpOffers,
    {
      unit: '盒',
      get_free_goods: {
        is_ladder: 1,
        getFreeGoods: [
          {
            ...tea,
            ladder_json: [
              { mainRang: 5, rang: 1, rangPrice: '3.00' },
              { mainRang: 20, rang: 6, rangPrice: '2.50' },
            ],
          },
        ],
      },
    },
    '换购：以下商品菊花茶' +
      '单次购买本商品5盒+3.00元换购1包菊花茶30袋单次购买本商品20盒+15.00元换购6包菊花茶30袋',
  ],
  ['trade-ups for all', TradeUpOffers, { get_free_goods: { getFreeGoods: [] } }, '换购：以下商品'],
  [
    'all that must be bought with the goods',
    TieInGoods,
    { bundle_goods: { bundleSaleGoods: [own, { ...cotton, pid: 1 }, { ...cotton, pid: 2, count: 4 }] } },
    '此商品正在参加捆绑活动,买2需购买以下商品棉签x3棉签x4',
  ],
  [
    'what must be bought with the goods, in whatever order the shop sends it',
    TieInGoods,
    { bundle_goods: { bundleSaleGoods: [{ ...cotton, pid: 1 }, own] } },
    '此商品正在参加捆绑活动,买2需购买以下商品棉签x3',
  ],
])('the goods screen shows a customer %s', (_, part, fields, text) => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  expect(textOf(mount(part, { goods: readAs(fields, noGoodsRecord) }))).toBe(text)
})

test('goods of a package show how much of them there is in it, and at which price', () => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  const goods = {
    sku_name: '枸杞子',
    price: '20.00',
    promotion_price: '17.50',
    num: 2,
    unit: '袋',
    attr: {},
    ...all,
  }
  // Just the first item has pictures, and their names tell them apart: the test expects the
  // promotion picture to win over the usual one.
  const pictures = { promotion_image: 'upload/sale.png', sku_image: 'upload/usual.png' }
  const other = { ...goods, sku_id: 32, sku_name: '菊花', promotion_price: '5.00', num: 1 }
  const page = mount(BundlingGoods, { list: [{ ...goods, ...pictures, sku_id: 31 }, other] })
  // The package price is shown, not the usual 20.00, followed by the number and unit in the
  // package.
  expect([...page.querySelectorAll('li')].map(textOf)).toEqual(['枸杞子￥17.50套餐2袋', '菊花￥5.00套餐1袋'])
  expect(page.querySelector('img')?.src).toContain('sale')
  page.querySelectorAll('button')[1]?.click()
  expect(topScreen.value.query.sku_id).toBe('32')
})

// An id of 0 means that there is no such offer. The first entry brings the discount text and the
// second the bargain, so the list without its first entry reads 砍价 alone.
test('goods at a discount also lead to their bargain', () => {
  const list = [
    { bargain_id: 0, discount_id: 3 },
    { bargain_id: 4, discount_id: 0 },
  ]
  const page = mount(QxGoodsPromotion, { list })
  expect(textOf(page)).toBe('限时特价砍价')
  page.querySelector('button')?.click()
  expect(topScreen.value.query.bargain_id).toBe('4')
  expect(textOf(mount(QxGoodsPromotion, { list: list.slice(1) }))).toBe('砍价')
})

/** Answers each question of a member by the end of its path, at once or when a promise is kept. */
function answer(answers: Record<string, object>) {
  beginLogin('a member')
  onTestFinished(endLogin)
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  vi.stubGlobal('fetch', async (address: string) => {
    // The query is cut off before the comparison, and the first key that the path ends with wins.
    // Keys therefore need to be long enough to tell the requests of one test apart.
    const [, data] = Object.entries(answers).find(([end]) => address.split('?')[0]?.endsWith(end)) ?? []
    // The code is settled before data is awaited, so a pending promise counts as an answer and
    // gives 0, while an unknown path gives -1. Awaiting a plain object just yields it; awaiting a
    // promise holds the response back until the test resolves it.
    return Response.json({ code: data ? 0 : -1, data: await data })
  })
}

const commission = { commission_money: '0.39', is_commission_money: 1 }

// The chosen specification replaces the loaded one, so 0.60 shows and not 0.39. Without
// words_account the label is 佣金. An amount of 0.00 or an is_commission_money of 0 leaves the part
// empty.
test.each([
  ['the first specification', { ...commission, words_account: '推广佣金' }, undefined, '推广佣金￥0.39'],
  ['the chosen one', commission, { ...commission, commission_money: '0.60' }, '佣金￥0.60'],
  ['one without any', commission, { ...commission, commission_money: '0.00' }, ''],
  ['somebody who earns none', { ...commission, is_commission_money: 0 }, undefined, ''],
])('a distributor reads the commission of %s', async (_, loaded, chosen, text) => {
  answer({ 'fenxiao/api/goods/detail': loaded })
  // This spy wraps the stub that answer has just installed and still calls it. In the other order,
  // the stub would replace the spy and nothing would be recorded.
  const asked = vi.spyOn(globalThis, 'fetch')
  const page = mount(QxFenxiaoGoodsDetail, { skuId: 7, chosen })
  // A result is recorded as soon as fetch returns its promise, so this waits for the question and
  // not for the answer. Without it, the cases that expect an empty text could pass before anything
  // was asked.
  await vi.waitUntil(() => asked.mock.results.length)
  // Long enough for an answer that shows nothing.
  await new Promise((resolve) => setTimeout(resolve, 20))
  await expect.poll(() => textOf(page)).toBe(text)
})

// The saving is the goods price less the card's price, 100.00 - 89.00 = 11.00. If the two are
// equal, the text names no sum.
test.each([
  ['100.00', '89.00', '预计可省11.00元'],
  ['100.00', '100.00', '省更多！'],
])('for goods at %s, a card that makes them cost %s says "%s"', async (price, member_price, text) => {
  answer({
    'member/info': { member_id: 7, member_level_type: 0 },
    recommendcard: { level_name: '金卡', member_price },
  })
  const page = mount(MemberCardOffer, { goods: readAs({ sku_id: 7, price }, noGoodsRecord) })
  await expect.poll(() => textOf(page)).toBe(`开通金卡，${text}立即开通`)
})

test('coupons of a goods item say from which sum they save how much, and are received one at a time', async () => {
  // The three coupons cover a fixed sum, a discount without a minimum, and a discount with a
  // minimum and an upper limit. The third lacks validity_type, so its fixed_term must not turn
  // into 7 days: the text is expected to go on with 有效期.
  const coupons = [
    {
      type: 'reward',
      coupon_name: '满减券',
      money: '10.50',
      at_least: '100.00',
      validity_type: 1,
      fixed_term: 7,
    },
    {
      type: 'discount',
      coupon_name: '饮片券',
      discount: '8.50',
      at_least: '0.00',
      validity_type: 1,
      fixed_term: 30,
    },
    {
      type: 'discount',
      coupon_name: '器械券',
      discount: '9.00',
      discount_limit: '50.00',
      at_least: '200.00',
      // Left over from an earlier choice of the shop's staff.
      fixed_term: 7,
    },
  ]
  // Starts as a function that does nothing, so that it has a type and a value. The executor of a
  // Promise runs at once, so by the time answer is called this already holds the real resolver.
  let receive = (_: object) => {}
  answer({
    'coupon/goodsCoupon': coupons.map((coupon, place) => ({ ...coupon, coupon_type_id: place + 1 })),
    'coupon/receive': new Promise<object>((resolve) => (receive = resolve)),
  })
  const page = mount(GoodsCoupons, { goodsId: 7, returnRoute: '' })
  await expect.poll(() => textOf(page)).toBe('领券满100减10.5无门槛享8.5折满200享9折')
  page.querySelector('button')?.click()
  await expect.poll(() => page.querySelectorAll('article').length).toBe(3)
  expect([...page.querySelectorAll<HTMLElement>('article')].map(textOf)).toEqual([
    '￥10.5满100.00可用满减券领取领取之日起7天内有效',
    '8.5折无门槛饮片券领取领取之日起30天内有效',
    expect.stringMatching(/^9折满200.00可用器械券领取最多可抵￥50.00有效期：/),
  ])

  // Both are functions, so that a poll reads the buttons as they are at that moment.
  const buttons = () => [...page.querySelectorAll<HTMLButtonElement>('article button')]
  const canTap = () => buttons().map(({ disabled }) => !disabled)
  expect(canTap()).toEqual([true, true, true])
  buttons()[1]?.click()
  // While one coupon is being received, the buttons of the others are disabled as well, so a
  // second request can't start. After the answer just the received one stays disabled.
  await expect.poll(canTap).toEqual([false, false, false])
  receive({ is_exist: 1 })
  await expect.poll(canTap).toEqual([true, false, true])
  expect(buttons()[1]?.textContent.trim()).toBe('已领取')
})

test('a coupon that somebody else got first can still be tried, and isn’t called received', async () => {
  let receive = (_: object) => {}
  answer({
    'coupon/goodsCoupon': [{ coupon_type_id: 1, coupon_name: '满减券', type: 'reward', money: '5.00' }],
    'coupon/receive': new Promise<object>((resolve) => (receive = resolve)),
  })
  const page = mount(GoodsCoupons, { goodsId: 7, returnRoute: '' })
  await expect.poll(() => page.querySelector('button')).not.toBeNull()
  page.querySelector('button')?.click()
  const button = () => page.querySelector<HTMLButtonElement>('article button')
  await expect.poll(button).not.toBeNull()
  button()?.click()
  await expect.poll(() => button()?.disabled).toBe(true)
  // The request itself succeeds with code 0. It is is_exist that tells a received coupon, 1, from
  // one that was missed, 0, so the button must come back with its first text.
  receive({ is_exist: 0 })
  await expect.poll(() => button()?.disabled).toBe(false)
  expect(button()?.textContent.trim()).toBe('领取')
})

test.each<[string, Component, Record<string, unknown>]>([
  ['coupons', GoodsCoupons, { goodsId: 7, returnRoute: '' }],
  ['reductions', GoodsReductions, { goodsId: 7 }],
  ['packages', GoodsBundlings, { skuId: 7 }],
  ['promises', GoodsServices, { services: [{ service_name: '正品保障', desc: '' }] }],
  ['attributes', AttributeRow, { attributes: [{ attr_id: '1', attr_name: '规格', attr_value_name: '10g' }] }],
])('the sheet with %s closes by each of its buttons, and opens again', async (_, part, props) => {
  // One set of answers serves the three parts that ask the shop. The promises and attributes get
  // their data as props.
  answer({
    'coupon/goodsCoupon': [{ coupon_type_id: 1, type: 'reward', money: '5.00' }],
    'manjian/info': { manjian_name: '满百立减', rule_json: [{ limit: '100', discount_money: '5' }] },
    'bundling/lists': [{ bl_id: 1, bl_name: '药箱', bundling_goods: [] }],
  })
  const page = mount(part, props)
  // A sheet that isn't there yet gives undefined and counts as closed, just like a hidden one.
  const isOpen = () => page.querySelector('[role=dialog]')?.ariaHidden === 'false'
  // The first round closes by the button in the sheet's frame, the second by the one that follows
  // its body. As the second round has to open the sheet again, it also shows that closing leaves
  // it usable.
  for (const close of ['.bottom-sheet__close', '.info-sheet__body + button']) {
    await expect.poll(() => page.querySelector('button')).not.toBeNull()
    page.querySelector('button')?.click()
    await expect.poll(isOpen).toBe(true)
    page.querySelector<HTMLElement>(close)?.click()
    await expect.poll(isOpen).toBe(false)
  }
})
