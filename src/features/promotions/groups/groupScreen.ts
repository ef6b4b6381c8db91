import type { ActionButton } from '@/features/goods/detail/screenRules'
import { buyNow, type SkuMode } from '@/features/goods/sku/modes'
import type { orderSeeds } from '@/features/goods/sku/orderSeeds'
import type { PreparedSku } from '@/features/goods/sku/prepareSku'
import type { Reply } from '@/services/endpoint'
import type { Route } from '@/services/routeTable'
import { usualPrice, type PromotionScreenRules } from '../goodsScreen/promotionScreen'
import type { GroupGoods } from './contract'

/** Orders a place in the group with the record's `group_id`, or in a new group. */
export const groupMode = (
  seed: typeof orderSeeds.pintuanOrderCreateData,
  checkout: Route,
): SkuMode<GroupGoods> => ({
  bounds: ({ buy_num }) => ({ limitNumber: buy_num }),
  order: ({ id, group_id }, { num }) => seed.set({ pintuan_goods_id: id, group_id, num }),
  checkout,
})

export const groupPrice = ({ group_id, promotion_price, pintuan_price }: GroupGoods) =>
  group_id ? pintuan_price : promotion_price

/** The button's price is the one for starting a group. Customers who have come by a group's link see the one for joining it. */
const buttonsFor =
  (mode: SkuMode<GroupGoods>) =>
  (goods: PreparedSku<GroupGoods>): ActionButton<GroupGoods>[] => {
    const { goods_stock, pintuan_num, sku_spec_format, is_single_buy, price, show_price } = goods
    if (goods_stock < pintuan_num && !sku_spec_format) return [{ text: '库存不足', disabled: true }]
    const start: ActionButton<GroupGoods> = { text: '发起拼团', price: `¥ ${show_price}`, mode, group_id: 0 }
    return is_single_buy === 1 ? [{ text: '单独购买', price: `¥ ${price}`, mode: buyNow }, start] : [start]
  }

/** What the screens of group purchases and group rebates have in common. */
export const groupRules = (mode: SkuMode<GroupGoods>) =>
  ({
    over: () => '活动已结束',
    service: {
      topic: ({ sku_id, pintuan_id }) => ({ sku_id, type: 'pintuan', type_id: pintuan_id }),
      leavesPromotion: true,
    },
    choose: () => ({ mode, group_id: 0 }),
    buttons: buttonsFor(mode),
    sold: ({ order_num }: GroupGoods) => order_num,
    prices: (goods: GroupGoods) => ({
      name: '拼团价',
      price: `￥${goods.pintuan_price}`,
      usual: usualPrice(goods),
    }),
  }) satisfies Partial<PromotionScreenRules<GroupGoods>>

/** The goods with fields from the screen's address, such as the group to join. */
export function withGroup<Sku extends object, Fields extends Pick<GroupGoods, 'group_id'>>(
  reply: Reply<{ goods_sku_detail?: Sku } | undefined>,
  fields: Fields,
) {
  const goods = reply.data?.goods_sku_detail
  return { ...reply, data: goods && { goods_sku_detail: { ...goods, ...fields } } }
}
