import {
  fenxiaoGoodsPage,
  followedFenxiaoGoods,
  followFenxiaoGoods,
  unfollowFenxiaoGoods,
} from '../../src/features/goods/distributionContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { mainSku, skuOf, type Goods, type Sku } from '../catalogue/catalogue.ts'
import { find } from '../goods/find.ts'
import { currentPrice } from '../goods/pricing.ts'
import { recordOf } from '../goods/records.ts'
import { rightTo, termsOf, viewerOf } from '../goods/viewer.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { levelOf } from './levels.ts'

/** What a distributor earns when a customer buys the goods; empty if the distributor may not see their price. */
export function commissionOf(sku: Sku, call: Call<object>) {
  const { shop, visitor } = call
  const viewer = viewerOf(call)
  const [rate] = levelOf(visitor && shop.distribution.of(visitor)).rates
  const price = currentPrice(termsOf(sku, viewer))
  return rightTo(sku.goods, viewer).view_price ? formatCents(Math.round((price * rate) / 100)) : ''
}

function goodsFor(call: Call<object>, goods: Goods) {
  const viewer = viewerOf(call)
  const sku = mainSku(goods)
  const { goods_id, sku_id, sku_name, sku_image, goods_image, discount_price } = recordOf(sku, viewer)
  const follow = call.shop.follows.of(call.visitor?.member_id, goods)
  return {
    goods_id,
    sku_id,
    sku_name,
    sku_image,
    goods_image,
    discount_price,
    commission_money: commissionOf(sku, call),
    is_collect: Boolean(follow),
    collect_id: follow?.collect_id,
  }
}

export const distributionGoodsRoutes = [
  on(fenxiaoGoodsPage, (call) => {
    const { list, ...counts } = pageOf(find(call.fields, viewerOf(call)), call.fields)
    return ok({ ...counts, list: list.map(({ goods }) => goodsFor(call, goods)) })
  }),

  on(followedFenxiaoGoods, (call) => {
    const { list, ...counts } = pageOf(call.shop.follows.all(call.member().member_id), call.fields)
    return ok({ ...counts, list: list.map(({ goods }) => goodsFor(call, goods)) })
  }),

  on(followFenxiaoGoods, ({ fields, member, shop }) => {
    const { member_id } = member()
    const sku = skuOf(fields.sku_id)
    if (sku?.goods.goods_id !== Number(fields.goods_id)) throw new Refusal('商品不存在')
    return ok(shop.follows.add(member_id, sku.goods))
  }),

  on(unfollowFenxiaoGoods, ({ fields, member, shop }) => {
    shop.follows.remove(member().member_id, Number(fields.collect_id))
    return ok()
  }),
]
