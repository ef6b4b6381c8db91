import { buyBtnAuth, knownPrice, priceAuth } from '@/features/goods/salesControl'
import type { ActionButton } from '@/features/goods/detail/screenRules'
import { skuModes } from '@/features/goods/sku/modes'
import { useAppState } from '@/services/appState'
import { toCents } from '@/services/money'
import { request } from '@/services/request'
import { secondOfDay } from '@/services/time'
import type { PromotionScreenRules } from '../goodsScreen/promotionScreen'
import { seckillDetail, type SeckillDetail } from './contract'

/** Virtual goods can only be looked at. */
function buttons(goods: SeckillDetail): ActionButton[] {
  if (goods.is_virtual) return []
  if (!useAppState().token) return [{ text: '登录后参与活动', disabled: true }]
  const { text, disabled } = buyBtnAuth(goods, '立即抢购')
  if (disabled) return [{ text, disabled }]
  return [
    { text: '加入购物车', mode: 'join_cart' },
    { text, mode: 'seckill' },
  ]
}

export const seckillScreen: PromotionScreenRules<SeckillDetail> = {
  route: '/promotionpages/seckill/detail/detail',
  ids: { seckill_id: 'id' },
  returnIds: ['seckill_id'],
  sharedIds: ['seckill_id'],
  load: ({ seckill_id = '' }) => request(seckillDetail, { seckill_id }),
  variant: skuModes.seckill.reload,
  over: ({ seckill_start_time }, timestamp) =>
    secondOfDay(new Date(timestamp * 1000)) < seckill_start_time
      ? '限时秒杀活动还未开始'
      : '限时秒杀活动已结束',

  service: {
    topic: ({ sku_id, seckill_id }) => ({ sku_id, type: 'seckill', type_id: seckill_id }),
    leavesPromotion: true,
  },
  limits: ({ max_buy: maxBuy }) => ({ maxBuy }),
  choose: () => ({ mode: 'seckill' }),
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
