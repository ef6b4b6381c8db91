/*
 * Sets the rules by which the common goods screen shows an item of a flash sale. The route's id
 * loads the record, and the record's own id reloads it for another SKU. Whether the sale is on
 * depends on the second of the day alone, while the buttons also depend on the goods, the login
 * and the right to buy. A choice ends in the order seed that the checkout of flash sales reads.
 */
import { buyBtnAuth, knownPrice, priceAuth, priceRight } from '@/features/goods/salesControl'
import type { ActionButton } from '@/features/goods/detail/screenRules'
import { joinCart, type SkuMode } from '@/features/goods/sku/modes'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { toCents } from '@/services/money'
import { request } from '@/services/request'
import { isLoggedIn } from '@/services/session'
import { secondOfDay } from '@/services/time'
import type { PromotionScreenRules } from '../goodsScreen/promotionScreen'
import { seckillDetail, seckillInfo, type SeckillDetail } from './contract'

/**
 * A limit of 0 gives way to the other one: `num` 0 with `max_buy` 3 allows 3, and 2 with 5 allows
 * 2.
 */
const buy: SkuMode<SeckillDetail> = {
  // `num` is the limit for each customer, `max_buy` the one for an order.
  bounds: ({ num, max_buy }) => ({ max: Math.min(num || max_buy, max_buy || num), maxBuy: max_buy }),
  order: ({ seckill_id }, choice) => orderSeeds.seckillOrderCreateData.set({ seckill_id, ...choice }),
  checkout: '/promotionpages/seckill/payment/payment',
}

/** Flash sales come every day at the same time. */
function slotTimeLeft({ seckill_start_time, seckill_end_time }: SeckillDetail, timestamp: number) {
  const second = secondOfDay(new Date(timestamp * 1000))
  // The end is exclusive. For a slot from 28800 to 32400, second 30000 leaves 2400, and second
  // 32400 gives undefined.
  return seckill_start_time <= second && second < seckill_end_time ? seckill_end_time - second : undefined
}

/** Virtual goods can only be looked at. */
function buttons(goods: SeckillDetail): ActionButton<SeckillDetail>[] {
  if (goods.is_virtual) return []
  if (!isLoggedIn()) return [{ text: '登录后参与活动', disabled: true }]
  const { text, disabled } = buyBtnAuth(goods, '立即抢购')
  // A refusal stands alone, so the cart button goes away together with the buy button.
  if (disabled) return [{ text, disabled }]
  return [
    { text: '加入购物车', mode: joinCart },
    { text, mode: buy },
  ]
}

export const seckillScreen: PromotionScreenRules<SeckillDetail> = {
  route: '/promotionpages/seckill/detail/detail',
  ids: { seckill_id: 'id' },
  returnIds: ['seckill_id'],
  sharedIds: ['seckill_id'],
  load: ({ seckill_id = '' }) => request(seckillDetail, { seckill_id }),
  skuRules: {
    reload: ({ seckill_id }, sku_id) => request(seckillInfo, { seckill_id, sku_id }),
    price: ({ seckill_price }) => seckill_price,
    timeLeft: slotTimeLeft,
    refusal: (goods) => buyBtnAuth(goods, '').text,
    priceRefusal: (goods) => priceRight(goods, 'detail').refusal,
    coversCart: true,
  },
  // Each second from the start on counts as over, even one within the slot, so this text fits only
  // when `slotTimeLeft` has given undefined.
  over: ({ seckill_start_time }, timestamp) =>
    secondOfDay(new Date(timestamp * 1000)) < seckill_start_time
      ? '限时秒杀活动还未开始'
      : '限时秒杀活动已结束',

  service: {
    topic: ({ sku_id, seckill_id }) => ({ sku_id, type: 'seckill', type_id: seckill_id }),
    leavesPromotion: true,
  },
  choose: () => ({ mode: buy }),
  buttons,

  tag: 'goods/detail_seckill_tag.png',
  name: '限时秒杀',
  words: ({ sale_num, unit }) => `已抢${sale_num}${unit}`,
  // The only prices of these screens that aren't shown to everybody.
  prices: (goods) => ({
    name: '秒杀价',
    price: knownPrice(goods, 'show_price'),
    usual: toCents(goods.price) > 0 ? priceAuth(goods) : '',
  }),
}
