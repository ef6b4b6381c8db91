import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import type { SkuRecord } from '@/features/goods/sku/modes'
import { prepareSku } from '@/features/goods/sku/prepareSku'
import { useAppState } from '@/services/appState'
import { createPinia, setActivePinia } from 'pinia'
import { bargainDetail } from '../bargain/contract'
import { bargainScreen } from '../bargain/goodsScreen'
import { groupbuyDetail } from '../groupbuy/contract'
import { groupbuyScreen } from '../groupbuy/goodsScreen'
import { pintuanDetail } from '../pintuan/contract'
import { pintuanScreen } from '../pintuan/goodsScreen'
import { presaleDetail } from '../presale/contract'
import { presaleScreen } from '../presale/goodsScreen'
import { seckillDetail } from '../seckill/contract'
import { seckillScreen } from '../seckill/goodsScreen'
import { topicGoodsDetail } from '../topic/contract'
import { topicGoodsScreen } from '../topic/goodsScreen'
import type { PromotionScreenRules } from './promotionScreen'

/** Reads goods as their screen does. */
function open<Sku extends SkuRecord>(
  rules: PromotionScreenRules<Sku>,
  { data: example }: { data?: { goods_sku_detail: Sku | undefined } },
  fields: object,
  timestamp = 0,
) {
  const goods = prepareSku({ data: readAs({ goods_sku_detail: fields }, example), timestamp }, rules.variant)
  if (!goods) throw new Error('no goods')
  return {
    texts: rules
      .buttons(goods)
      .map(({ text, price = '', disabled }) => text + price + (disabled ? '!' : ''))
      .join(' '),
    over: goods.endsAt ? '' : rules.over?.(goods, timestamp),
  }
}

const group = { pintuan_num: 3, promotion_price: '18.9', pintuan_price: '19.9', price: '24.6' }
const sizes = { sku_spec_format: [{ spec_name: '规格', spec_value_name: '10片' }] }
const allowed = { sale_control: { view_price: 1 } }
const refused = { sale_control: { view_price: 0, not_buy_msg: '资质审核中' } }

test.each([
  ['发起拼团¥ 18.9', () => open(pintuanScreen, pintuanDetail, { ...group, goods_stock: 3 })],
  [
    '单独购买¥ 24.6 发起拼团¥ 18.9',
    () => open(pintuanScreen, pintuanDetail, { ...group, ...sizes, is_single_buy: 1 }),
  ],
  ['库存不足!', () => open(pintuanScreen, pintuanDetail, { ...group, goods_stock: 2 })],
  ['立即抢购', () => open(groupbuyScreen, groupbuyDetail, { goods_stock: 5, buy_num: 5 })],
  ['库存不足!', () => open(groupbuyScreen, groupbuyDetail, { goods_stock: 4, buy_num: 5 })],
  ['正在砍价', () => open(bargainScreen, bargainDetail, { launch_info: { launch_id: 2 } })],
  ['去砍价最低¥ 59', () => open(bargainScreen, bargainDetail, { ...sizes, floor_price: '59' })],
  ['库存不足!', () => open(bargainScreen, bargainDetail, { stock: 9 })],
  ['库存不足!', () => open(topicGoodsScreen, topicGoodsDetail, {})],
  ['立即预定', () => open(presaleScreen, presaleDetail, {})],
  ['去付尾款', () => open(presaleScreen, presaleDetail, { purchased_num: 2, buying_num: 1 })],
  ['已达购买上限! 去付尾款', () => open(presaleScreen, presaleDetail, { purchased_num: 2 })],
  ['加入购物车 立即抢购', () => open(seckillScreen, seckillDetail, allowed)],
  ['资质审核中!', () => open(seckillScreen, seckillDetail, refused)],
  ['', () => open(seckillScreen, seckillDetail, { ...allowed, is_virtual: 1 })],
])('the bar offers "%s"', (texts, opened) => {
  setActivePinia(createPinia())
  useAppState().token = 'token'
  expect(opened().texts).toBe(texts)
})

const at = (time: string) => new Date(`2026-03-05T${time}`).getTime() / 1000
const slot = { seckill_start_time: 36_000, seckill_end_time: 39_600 }

test.each([
  ['09:59:59', '限时秒杀活动还未开始'],
  ['10:00:00', ''],
  ['10:59:59', ''],
  ['11:00:00', '限时秒杀活动已结束'],
])('at %s a flash sale from 10 to 11 o’clock is told to be "%s"', (time, over) => {
  setActivePinia(createPinia())
  expect(open(seckillScreen, seckillDetail, slot, at(time)).over).toBe(over)
})

test('a topic still runs in its last second', () => {
  const over = (timestamp: number) =>
    open(topicGoodsScreen, topicGoodsDetail, { end_time: 1000 }, timestamp).over
  expect([over(1000), over(1001)]).toEqual(['', '专题活动已结束'])
})
