/*
 * Runs the rules of the promotion screens without mounting a page. `open` answers each request
 * with the given fields, loads the goods through the screen's own `load`, prepares them with
 * `prepareSku`, and condenses what the rules decide into plain values: buttons, quantities, prices
 * and the time left. Each table compares the few values it is about. The login is state shared by
 * the tests, so several of them set it before they open a screen.
 */
import { expect, test, vi } from 'vitest'
import { rulesOf, type SkuRecord } from '@/features/goods/sku/modes'
import { leastOf, mostOf } from '@/features/goods/quantity'
import { prepareSku } from '@/features/goods/sku/prepareSku'
import { endLogin, renewToken } from '@/services/session'
import { bargainScreen } from '../bargain/goodsScreen'
import { groupbuyScreen } from '../groupbuy/goodsScreen'
import { pintuanScreen } from '../pintuan/goodsScreen'
import { presaleScreen } from '../presale/goodsScreen'
import { seckillScreen } from '../seckill/goodsScreen'
import { topicGoodsScreen } from '../topic/goodsScreen'
import type { PromotionScreenRules } from './promotionScreen'

/** Opens the screen of goods for which the shop sends these fields. */
async function open<Sku extends SkuRecord>(rules: PromotionScreenRules<Sku>, fields: object, timestamp = 0) {
  const answer = { code: 0, timestamp, data: { goods_sku_detail: fields } }
  // Each call gets a new Response, because a body can be read only once.
  vi.stubGlobal('fetch', () => Promise.resolve(new Response(JSON.stringify(answer))))
  // `load` gets no ids, since the stub gives the same answer to any request.
  const goods = prepareSku(await rules.load({}), rules.skuRules)
  if (!goods) throw new Error('no goods')
  // Rounding up makes good the milliseconds that pass between loading and this line: 59.998
  // seconds still count as 60. A time that has passed counts as 0.
  const secondsLeft = Math.max(Math.ceil((goods.endsAt - Date.now()) / 1000), 0)
  // A screen may choose no mode; `left`, `range` and `offer` are then undefined.
  const { mode } = rules.choose(goods)
  return {
    left: mode && rulesOf(mode, goods).goods.stock,
    range: mode && [leastOf(rulesOf(mode, goods)), mostOf(rulesOf(mode, goods))],
    offer: mode?.offer?.(goods).lines[0],
    price: rules.prices(goods).price,
    usual: rules.prices(goods).usual,
    prices: rules
      .prices(goods)
      .others?.map(({ name, price }) => name + price)
      .join(' '),
    texts: rules
      .buttons(goods)
      .map(({ text, price = '', disabled }) => text + price + (disabled ? '!' : ''))
      .join(' '),
    /** Why the promotion doesn't run, or else for how many seconds it still does. */
    state: goods.endsAt ? secondsLeft : rules.over?.(goods, timestamp),
  }
}

const bargain = bargainScreen(() => Promise.resolve(true))
/**
 * Starting a group, joining one and buying alone have different prices, so the text of a button
 * shows which one it uses.
 */
const group = { pintuan_num: 3, promotion_price: '18.9', pintuan_price: '19.9', price: '24.6' }
const sizes = { sku_spec_format: [{ spec_name: '规格', spec_value_name: '10片' }] }
/**
 * Both stocks are set because some promotions go by the SKU's and others by that of all
 * specifications.
 */
const many = { stock: 50, goods_stock: 50 }
const allowed = { sale_control: { view_price: 1 } }
/**
 * The message replaces the buttons' usual text, on a single disabled button.
 */
const refused = { sale_control: { view_price: 0, not_buy_msg: '资质审核中' } }

// A trailing "!" marks a disabled button, and a price follows its text without a space. A group of
// 3 can start with 3 in stock but not with 2. A group-buy from 5 pieces is short with 4 in stock,
// yet stays open if there are specifications to choose from. In a presale with `purchased_num` 2,
// the notice about the limit goes away when `buying_num` is 1.
test.each([
  ['发起拼团¥ 18.9', () => open(pintuanScreen, { ...group, goods_stock: 3 })],
  ['单独购买¥ 24.6 发起拼团¥ 18.9', () => open(pintuanScreen, { ...group, ...sizes, is_single_buy: 1 })],
  ['库存不足!', () => open(pintuanScreen, { ...group, goods_stock: 2 })],
  ['立即抢购', () => open(groupbuyScreen, { goods_stock: 5, buy_num: 5 })],
  ['库存不足!', () => open(groupbuyScreen, { goods_stock: 4, buy_num: 5 })],
  ['立即抢购', () => open(groupbuyScreen, { ...sizes, goods_stock: 4, buy_num: 5 })],
  ['立即抢购', () => open(topicGoodsScreen, sizes)],
  ['正在砍价', () => open(bargain, { launch_info: { launch_id: 2 } })],
  ['去砍价最低¥ 59', () => open(bargain, { ...sizes, floor_price: '59' })],
  ['库存不足!', () => open(bargain, { stock: 9 })],
  ['库存不足!', () => open(topicGoodsScreen, {})],
  ['立即预定', () => open(presaleScreen, {})],
  ['去付尾款', () => open(presaleScreen, { purchased_num: 2, buying_num: 1 })],
  ['已达购买上限! 去付尾款', () => open(presaleScreen, { purchased_num: 2 })],
  ['加入购物车 立即抢购', () => open(seckillScreen, allowed)],
  ['资质审核中!', () => open(seckillScreen, refused)],
  ['', () => open(seckillScreen, { ...allowed, is_virtual: 1 })],
])('the bar offers "%s"', async (texts, opened) => {
  // The login has to be in place before the goods are opened, which is why the table holds
  // functions instead of results. Without it a flash sale offers nothing but the hint to log in.
  renewToken('token')
  expect((await opened()).texts).toBe(texts)
})

test('a visitor has to log in to take part in a flash sale', async () => {
  // The goods are the same as in the row with two buttons above, so only the missing login makes
  // the difference.
  endLogin()
  expect((await open(seckillScreen, allowed)).texts).toBe('登录后参与活动!')
})

test('a promotion sells what it has left itself', async () => {
  // A stock below zero, sent as a string, is raised to 0.
  expect((await open(seckillScreen, { stock: '-2' })).left).toBe(0)
  // The bargain's own 2 pieces count, not the 9 of the SKU.
  expect((await open(bargain, { ...sizes, stock: 9, bargain_stock: 2 })).left).toBe(2)
})

// The smaller of a flash sale's two limits applies, whichever field holds it, and without limits
// the stock of 50 is the greatest quantity. The same `buy_num` works in opposite ways: it is the
// greatest quantity of a group purchase (4) and the least of a group-buy (6). A bargain is fixed
// at one piece.
test.each([
  [
    'a flash sale with a limit for customers',
    () => open(seckillScreen, { ...many, num: 3, max_buy: 5 }),
    1,
    3,
  ],
  ['a flash sale with a limit for orders', () => open(seckillScreen, { ...many, num: 5, max_buy: 3 }), 1, 3],
  ['a flash sale that only has a limit for orders', () => open(seckillScreen, { ...many, max_buy: 3 }), 1, 3],
  ['a flash sale that only has a limit for customers', () => open(seckillScreen, { ...many, num: 3 }), 1, 3],
  ['a flash sale without limits', () => open(seckillScreen, many), 1, 50],
  ['a group purchase', () => open(pintuanScreen, { ...many, buy_num: 4, pintuan_num: 2 }), 1, 4],
  ['a group-buy', () => open(groupbuyScreen, { ...many, buy_num: 6 }), 6, 50],
  ['a bargain', () => open(bargain, { ...many, ...sizes, bargain_stock: 50 }), 1, 1],
  ['a presale', () => open(presaleScreen, { ...many, presale_num: 7 }), 1, 7],
  ['a presale without a limit', () => open(presaleScreen, many), 1, 50],
])('an order in %s has the right quantity', async (_, opened, least, most) => {
  expect((await opened()).range).toEqual([least, most])
})

// The rest is the price less what the deposit counts for, not less the deposit: 80 − 30 = 50 for a
// member. A member's price of 0.00 is ignored, which leaves 89 − 30 = 59 and drops its entry from
// the other prices.
test.each([
  ['80', '尾款￥50.00', '会员价￥80 定金￥20 可抵￥30'],
  ['0.00', '尾款￥59.00', '定金￥20 可抵￥30'],
])('with a member’s price of %s, a presale asks for the right rest', async (member_price, offer, prices) => {
  const terms = { price: '89', member_price, presale_deposit: '20', presale_price: '30' }
  expect(await open(presaleScreen, terms)).toMatchObject({ offer, prices })
})

// Each row fills in the price field of its own promotion, so 89.00 can't come from the ordinary
// `price`.
test.each([
  ['a bargain', () => open(bargain, { price: '100.00', floor_price: '89.00' })],
  ['a group-buy', () => open(groupbuyScreen, { price: '100.00', groupbuy_price: '89.00' })],
  ['a campaign', () => open(topicGoodsScreen, { price: '100.00', topic_price: '89.00' })],
  ['a group purchase', () => open(pintuanScreen, { price: '100.00', pintuan_price: '89.00' })],
  ['a flash sale', () => open(seckillScreen, { ...allowed, price: '100.00', seckill_price: '89.00' })],
])('the screen of %s shows its own price, and the usual one beside it', async (_, opened) => {
  renewToken('token')
  expect(await opened()).toMatchObject({ price: '￥89.00', usual: '￥100.00' })
})

/**
 * A date and time without a zone is read as local time. The division turns milliseconds into the
 * shop's seconds.
 */
const at = (time: string) => new Date(`2026-03-05T${time}`).getTime() / 1000
/**
 * Seconds since midnight: 36,000 is 10:00 and 39,600 is 11:00.
 */
const slot = { seckill_start_time: 36_000, seckill_end_time: 39_600 }

// The first second belongs to the sale and the end doesn't: 3600 seconds are left at 10:00:00, one
// at 10:59:59, and at 11:00:00 it is over.
test.each([
  ['09:59:59', '限时秒杀活动还未开始'],
  ['10:00:00', 3600],
  ['10:59:59', 1],
  ['11:00:00', '限时秒杀活动已结束'],
])('at %s the screen of a flash sale from 10 to 11 o’clock says "%s"', async (time, state) => {
  expect((await open(seckillScreen, slot, at(time))).state).toBe(state)
})

// Unlike a flash sale, a topic includes its end: at 1000 it has 0 seconds left, and the message
// appears at 1001.
test('a topic still runs in its last second', async () => {
  const stateAt = async (timestamp: number) =>
    (await open(topicGoodsScreen, { end_time: 1000 }, timestamp)).state
  expect([await stateAt(940), await stateAt(1000), await stateAt(1001)]).toEqual([60, 0, '专题活动已结束'])
})
