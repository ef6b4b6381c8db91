import {
  bargainInfo,
  groupbuyInfo,
  launchBargain,
  pinfanInfo,
  pintuanInfo,
  pointInfo,
  presaleInfo,
  seckillInfo,
  topicInfo,
  type PromotionFields,
} from '../promotionContract'
import { useLeadOn } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { secondOfDay } from '@/services/time'
import type { Route } from '@/services/routeTable'
import type { GoodsRecord } from '../detailContract'
import { orderSeeds } from './orderSeeds'
import type { PreparedSku, SkuVariant } from './prepareSku'
import type { PromotionBounds } from './quantity'

/** A goods item with what it has in a promotion. */
export type SkuRecord = GoodsRecord &
  Partial<PromotionFields> & {
    /** Above 0: only a preview, which can't be ordered. */
    preview?: number
    /** The group to join; 0 to start one. */
    group_id?: number
    /** A bale at a fixed price, and what can go into it. */
    bale_id?: number
    activity_sku_ids?: string[]
    /** How many pieces the customer's points pay for, if that is known. */
    payable?: number
  }

/** The record of the screen that opens the selector. */
export type SkuGoods = PreparedSku<SkuRecord>

/** How goods in a promotion get another specification. */
export interface PromotionReload extends SkuVariant<SkuRecord> {
  endpoint: typeof pintuanInfo
  fields: (goods: SkuGoods) => Omit<NonNullable<(typeof pintuanInfo)['fields']>, 'sku_id'>
  /** Where the user gets when the goods isn't part of the promotion; the home screen unless given. */
  fallback?: Route
}

export interface Choice {
  sku_id: number
  num: number
}

interface SkuModeRules {
  button: string
  /** The field that is set on goods in this promotion. */
  idField?: keyof SkuGoods
  reload?: PromotionReload
  bounds?: (goods: SkuGoods) => PromotionBounds
  /** Stores the order for the checkout, or sends it: false when the goods have to be loaded again before the next try. */
  order?: (goods: SkuGoods, choice: Choice) => unknown
  checkout?: Route
}

const button = '立即抢购'

const groupPrice = ({ group_id, promotion_price, pintuan_price = '' }: SkuRecord) =>
  group_id ? pintuan_price : promotion_price

const groupBounds = ({ buy_num }: SkuGoods) => ({ limitNumber: buy_num })

const groupOrder = ({ id = 0, group_id = 0 }: SkuGoods, num: number) => ({
  pintuan_goods_id: id,
  group_id,
  num,
})

/** Flash sales come every day at the same time. */
function slotTimeLeft({ seckill_start_time = 0, seckill_end_time = 0 }: SkuRecord, timestamp: number) {
  const second = secondOfDay(new Date(timestamp * 1000))
  return seckill_start_time <= second && second < seckill_end_time ? seckill_end_time - second : undefined
}

/** Resolves with whether it is known to have begun. */
export async function startBargain({ id = 0 }: SkuGoods) {
  const leadOn = useLeadOn()
  const reply = await request(launchBargain, { id })
  if (refused(reply, reply.code !== 0)) return false
  leadOn(() => redirectTo('/promotionpages/bargain/launch/launch', { id: reply.data }, 'redirectTo'))
  return true
}

/** What the selector is opened for. Goods in several promotions are reloaded from the first of them. */
export const skuModes = {
  join_cart: { button: '加入购物车' },
  buy_now: {
    button: '立即购买',
    order: (_, choice) => orderSeeds.orderCreateData.set(choice),
    checkout: '/copyPage/order/payment/payment',
  },
  // Before group purchases, whose id its records may carry, too.
  pinfan: {
    button,
    idField: 'pinfan_id',
    reload: {
      endpoint: pinfanInfo,
      fields: ({ pinfan_id }) => ({ pintuan_id: pinfan_id }),
      price: groupPrice,
    },
    bounds: groupBounds,
    order: (goods, { num }) => orderSeeds.pinfanOrderCreateData.set(groupOrder(goods, num)),
    checkout: '/promotionpages/rebate/rebate/payment',
  },
  pintuan: {
    button,
    idField: 'pintuan_id',
    reload: {
      endpoint: pintuanInfo,
      fields: ({ pintuan_id }) => ({ pintuan_id }),
      price: groupPrice,
    },
    bounds: groupBounds,
    order: (goods, { num }) => orderSeeds.pintuanOrderCreateData.set(groupOrder(goods, num)),
    checkout: '/promotionpages/pintuan/payment/payment',
  },
  groupbuy: {
    button,
    idField: 'groupbuy_id',
    reload: {
      endpoint: groupbuyInfo,
      fields: ({ groupbuy_id }) => ({ groupbuy_id }),
      price: ({ groupbuy_price = '' }) => groupbuy_price,
    },
    bounds: ({ buy_num }) => ({ min: buy_num }),
    order: ({ groupbuy_id = 0 }, choice) =>
      orderSeeds.groupbuyOrderCreateData.set({ groupbuy_id, ...choice }),
    checkout: '/promotionpages/groupbuy/payment/payment',
  },
  bargain: {
    button,
    idField: 'bargain_id',
    reload: {
      endpoint: bargainInfo,
      fields: ({ bargain_id }) => ({ bargain_id }),
      price: ({ floor_price = '' }) => floor_price,
      stock: ({ bargain_stock }) => bargain_stock,
    },
    bounds: () => ({ max: 1 }),
    order: startBargain,
  },
  seckill: {
    button,
    idField: 'seckill_id',
    reload: {
      endpoint: seckillInfo,
      fields: ({ seckill_id }) => ({ seckill_id }),
      price: ({ seckill_price }) => seckill_price,
      timeLeft: slotTimeLeft,
    },
    // `num` is the limit for each customer, `max_buy` the one for an order.
    bounds: ({ num, max_buy }) => ({ max: Math.min(num || max_buy, max_buy || num) }),
    order: ({ seckill_id = 0 }, choice) => orderSeeds.seckillOrderCreateData.set({ seckill_id, ...choice }),
    checkout: '/promotionpages/seckill/payment/payment',
  },
  topic: {
    button,
    idField: 'topic_id',
    reload: {
      endpoint: topicInfo,
      fields: ({ topic_id }) => ({ topic_id }),
      price: ({ topic_price = '' }) => topic_price,
      // It still runs in its last second.
      timeLeft: ({ end_time }, timestamp) => (end_time < timestamp ? undefined : end_time - timestamp),
    },
    order: ({ id = 0 }, { num }) => orderSeeds.topicOrderCreateData.set({ topic_goods_id: id, num }),
    checkout: '/promotionpages/topics/payment/payment',
  },
  point: {
    button,
    idField: 'exchange_id',
    reload: {
      endpoint: pointInfo,
      fields: ({ exchange_id }) => ({ exchange_id }),
      price: ({ price }) => price,
      fallback: '/promotionpages/point/list/list',
    },
    bounds: ({ payable }) => ({ payable }),
    order: ({ exchange_id = 0 }, choice) =>
      orderSeeds.exchangeOrderCreateData.set({ id: exchange_id, ...choice }),
    checkout: '/promotionpages/point/payment/payment',
  },
  presale: {
    button,
    idField: 'presale_id',
    reload: {
      endpoint: presaleInfo,
      fields: ({ presale_id }) => ({ id: presale_id }),
      price: ({ price }) => price,
      fallback: '/pages/goods/detail/detail',
    },
    bounds: ({ presale_num }) => ({ max: presale_num }),
    order: ({ presale_id }, choice) => orderSeeds.presaleOrderCreateData.set({ presale_id, ...choice }),
    checkout: '/promotionpages/presale/payment/payment',
  },
  bale: { button },
} satisfies Record<string, SkuModeRules>
export type SkuMode = keyof typeof skuModes

/** The rules of a mode, with those that it doesn't have. */
export const modeRules = (mode: SkuMode): SkuModeRules => skuModes[mode]

const rules: [string, SkuModeRules][] = Object.entries(skuModes)

/** The promotion that decides about the goods' specifications, whatever the selector was opened for. */
export const promotionOf = (goods: SkuGoods, mode: SkuMode) =>
  // An ordinary goods item may name a presale that has ended.
  rules.find(([name, { idField }]) => idField && goods[idField] && (name !== 'presale' || mode === name))?.[1]
