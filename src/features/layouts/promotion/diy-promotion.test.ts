/*
 * Checks DiyPromotion from outside: settings go in, a faked shop answers with goods, and the words
 * and classes of the block come out, or the fields of its request. The entry of blockSettings that
 * the settings are read with decides which promotion it is. Goods arrive only after mounting, so
 * the tests poll for them.
 */
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { mount } from '@tests/mount'
import { openScreen } from '@tests/openScreen'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import DiyPromotion from './diy-promotion.vue'

/**
 * Each style has a heading of its own, so the text tells which one the block took.
 */
const list = [1, 2, 3].map((style) => ({ style, title: `标题${style}` }))
/**
 * There is no reward in these goods, unlike in the offer further down, so a 返 on the card or its
 * button would be wrong.
 */
const goods = { goods_name: '枸杞子', price: '20.00', pintuan_price: '15.00', pintuan_num: 3, order_num: 8 }

test.each([
  [1, '标题1 更多拼团 枸杞子 3人团 ￥15.00'],
  [2, '标题2 更多拼团 枸杞子 3人团 已拼8件 ￥15.00 ￥20.00 立即拼团'],
  [3, '标题3 更多拼团 枸杞子 3人团 已拼8件 ￥15.00 ￥20.00 立即拼团'],
])('groups without a reward promise none, below the heading of style %i', async (style, text) => {
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data: { list: [goods] } })))
  const page = mount(DiyPromotion, { value: readAs({ style, list, bgSelect: 'red' }, blockSettings.Pinfan) })
  const texts = () =>
    [...page.querySelectorAll('h2, .block-frame__more, .promotion-card__text > *, .promotion-card__button')]
      .map(({ textContent }) => textContent.trim())
      .join(' ')
  // The counts below are read just once, so they have to come after this wait for the goods.
  await expect.poll(texts).toBe(text)
  // Cards with a button need the whole width.
  expect(page.querySelectorAll('.card-strip')).toHaveLength(style === 1 ? 1 : 0)
  expect(page.querySelectorAll('.block-frame__more--below')).toHaveLength(style === 3 ? 1 : 0)
  // The other styles have no picture behind them. The page editor keeps the one chosen for the first.
  expect(page.querySelectorAll('.block-frame--red')).toHaveLength(style === 1 ? 1 : 0)
})

/**
 * One item serves several promotions, with a different number in each price field, so a block that
 * reads the wrong one gives itself away: 15.00 belongs to Groupbuy, 12.00 to Bargain and 16.00 to
 * the two kinds of group.
 */
const offer = {
  goods_name: '枸杞子',
  price: '20.00',
  sale_control: { view_price: true, is_member_by: true },
  groupbuy_price: '15.00',
  sell_num: 7,
  floor_price: '12.00',
  sale_num: 9,
  pintuan_price: '16.00',
  pintuan_num: 3,
  order_num: 8,
  reward_type: 4,
  reward_type_num: 50,
}

// Style 2 adds the ordinary price, except for Groupbuy, which has it in both styles and adds its
// count. The reward of Pinfan moves from the text to the button. Presale has no texts of its own,
// so only name and price remain.
test.each([
  ['Groupbuy', 1, '枸杞子 ￥15.00 ￥20.00'],
  ['Groupbuy', 2, '已团7件 枸杞子 ￥15.00 ￥20.00'],
  ['Bargain', 1, '枸杞子 ￥12.00 已砍9件'],
  ['Bargain', 2, '已砍9件 枸杞子 ￥12.00 ￥20.00'],
  ['Pintuan', 1, '枸杞子 3人团 ￥16.00'],
  ['Pintuan', 2, '枸杞子 3人团 已拼8件 ￥16.00 ￥20.00 去拼团'],
  ['Pinfan', 1, '枸杞子 3人团 返50积分 ￥16.00'],
  ['Pinfan', 2, '枸杞子 3人团 已拼8件 ￥16.00 ￥20.00 立即拼团返50积分'],
  ['Presale', 2, '枸杞子 ￥20.00'],
] as const)('a card of %s in style %i reads “%s”', async (controller, style, text) => {
  renewToken('abc')
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data: { list: [offer] } })))
  const page = mount(DiyPromotion, { value: readAs({ style }, blockSettings[controller]) })
  const parts = '.promotion-card__foot, .promotion-card__text > *, .promotion-card__button'
  // The elements come in the order of the page, not of the selectors. That is why 已团7件, at the
  // foot of the picture, stands before the name.
  const words = () => [...page.querySelectorAll(parts)].map(({ textContent }) => textContent.trim()).join(' ')
  await expect.poll(words).toBe(text)
})

// Goods picked by the staff are asked for by id with a page size of 0, so the count of 4 plays no
// part. Otherwise the count is the page size.
test.each([
  [{ sources: '', goodsCount: 4 }, { page_size: '4' }],
  [
    { sources: 'diy', goodsId: ['5', '7'], goodsCount: 4 },
    { page_size: '0', id_arr: '5,7' },
  ],
])('a block of a promotion with %j asks the shop for %j', async (settings, fields) => {
  const value = readAs(settings, blockSettings.Bargain)
  const { sentTo } = openScreen(() => h(DiyPromotion, { value }), '/otherpages/diy/diy/diy?name=a', {})
  // Until the request is sent there is no first entry, and the poll goes on.
  await expect.poll(() => sentTo('goods/page')[0]).toMatchObject(fields)
})
