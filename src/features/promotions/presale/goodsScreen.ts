/*
 * Holds what the detail screen of presale goods shows and does. The screen loads the goods by the
 * presale's id and the SKU, and `buttons` then offers either the booking or the way to the payment
 * of the rest. A booking runs through `book`, which shows the deposit, limits the number, stores
 * the seed for the order and names the checkout that reads it.
 */
import type { ActionButton } from '@/features/goods/detail/screenRules'
import type { SkuMode } from '@/features/goods/sku/modes'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { formatCents, toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { request } from '@/services/request'
import type { PromotionScreenRules } from '../goodsScreen/promotionScreen'
import { presaleDetail, presaleInfo, type PresaleDetail } from './contract'

const book: SkuMode<PresaleDetail> = {
  /** The deposit, and what is to be paid later. */
  offer({ member_price, price, presale_price, presale_deposit, presale_stock, unit }) {
    // An empty or zero member price means that there is none, so the usual price counts.
    const full = toCents(member_price) > 0 ? member_price : price
    // At a full price of 90.00 and a `presale_price` of 30.00, 60.00 are left. The deposit itself
    // isn't subtracted, since `presale_price` is what it is worth.
    const balance = toCents(full) - toCents(presale_price)
    // Nothing is announced for later if the deposit already covers the price.
    const later = balance > 0 ? [`尾款￥${formatCents(balance)}`] : []
    return { price: `定金￥${presale_deposit}`, lines: [...later, `库存${presale_stock}${unit}`] }
  },
  bounds: ({ presale_num }) => ({ max: presale_num, maxBuy: presale_num }),
  // The seed has to be set before the checkout opens, which starts from the same `orderSeeds`
  // entry.
  order: ({ presale_id }, choice) => orderSeeds.presaleOrderCreateData.set({ presale_id, ...choice }),
  checkout: '/promotionpages/presale/payment/payment',
}

/** A customer who has booked is led to the payment of the rest, even after reaching the limit for bookings. */
function buttons({ purchased_num, buying_num }: PresaleDetail): ActionButton<PresaleDetail>[] {
  if (purchased_num <= 0) return [{ text: '立即预定', mode: book }]
  // The disabled button only explains why no further booking is possible. The payment of the rest
  // stays within reach beside it.
  const limit = buying_num === 0 ? [{ text: '已达购买上限', disabled: true }] : []
  return [
    ...limit,
    { text: '去付尾款', run: () => redirectTo('/promotionpages/presale/order_list/order_list') },
  ]
}

export const presaleScreen: PromotionScreenRules<PresaleDetail> = {
  route: '/promotionpages/presale/detail/detail',
  ids: { sku_id: 'sku_id', id: 'id' },
  returnIds: ['id'],
  sharedIds: ['id'],
  load: ({ id = '', sku_id = '' }) => request(presaleDetail, { id, sku_id }),
  skuRules: {
    // The presale's own id goes out as `id`, as in `load`. Only the SKU changes.
    reload: ({ presale_id }, sku_id) => request(presaleInfo, { id: presale_id, sku_id }),
    price: ({ price }) => price,
    fallback: '/pages/goods/detail/detail',
  },
  over: () => '活动已结束',

  service: { topic: ({ sku_id, presale_id }) => ({ sku_id, type: 'presale', type_id: presale_id }) },
  choose: () => ({ mode: book }),
  buttons,

  tag: 'goods/detail_presale_tag.png',
  name: '预售',
  words: ({ sale_num }) => `已有${sale_num}人预约`,
  prices: ({ price, member_price, presale_deposit, presale_price }) => ({
    price: `￥${price}`,
    others: [
      ...(toCents(member_price) > 0 ? [{ name: '会员价', price: `￥${member_price}` }] : []),
      { name: '定金', price: `￥${presale_deposit}` },
      { name: '可抵', price: `￥${presale_price}` },
    ],
  }),
  sold: ({ sale_num }) => sale_num,
}
