/*
 * Turns a started bargain into a checkout of one unit at the price reached so far. The launch id
 * goes into the promotion, since `orderOf` recognises a bought bargain by that id.
 */
import { bargainOrder } from '../../../src/features/promotions/bargain/contract.ts'
import { promotedLine } from '../../checkout/basket.ts'
import { checkoutKind } from '../../checkout/kind.ts'
import { checkGoods } from '../../goods/purchase.ts'
import { Refusal } from '../../refusal.ts'
import { orderOf, priceNow, statusOf } from './launches.ts'

export const bargainCheckout = checkoutKind({
  endpoints: bargainOrder,
  allows: ['coupons', 'invoice', 'form'],
  read({ launch_id }, viewer) {
    const { shop, member } = viewer
    const launch = shop.bargains.launches.find((other) => other.launch_id === Number(launch_id))
    if (!launch || launch.member !== member) throw new Refusal('砍价活动不存在')
    const { line, offer } = launch
    checkGoods(line.sku, viewer)
    const status = statusOf(launch, shop)
    if (status === 2) throw new Refusal('砍价已结束')
    // Status 0 means that the price can still fall. An offer with `buy_type` set waits for the
    // lowest price, others sell at any stage.
    if (status === 0 && offer.buy_type) throw new Refusal('砍到最低价后才能购买')
    // A bought bargain has status 1, so the checks above let it through and this one has to stop
    // it.
    if (orderOf(shop, launch)) throw new Refusal('您已购买过该砍价商品')
    return {
      lines: [promotedLine(line.sku, priceNow(launch), 1, { source: line })],
      promotion: { type: 'bargain', name: '砍价', id: launch.launch_id },
    }
  },
})
