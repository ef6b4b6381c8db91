/*
 * Builds the addresses, query strings included, of screens that need to be told what to show.
 * Goods ids are looked up by name in the catalogue, order ids come from the orders of the given
 * member, and the other ids are written out in the addresses. The member's orders are read once,
 * and each order screen then searches them with its own test. So the order addresses depend on the
 * state at the moment of the call, and a later change to the orders needs a new call.
 */
import { goodsNamed, mainSku } from '../../shop/catalogue/catalogue.ts'
import type { Member } from '../../shop/account/members.ts'
import { canEvaluate } from '../../shop/orders/evaluation.ts'
import type { Order } from '../../shop/orders/order.ts'
import type { ShopState } from '../../shop/state.ts'

/** Screens that only show something if their address says what, with something that this member can see. */
export function detailsFor({ orders }: ShopState, member: Member) {
  const own = orders.of(member.member_id)
  const ofOrder = (screen: string, isIt: (order: Order) => boolean) => {
    // Of several orders that pass, the last one in the list wins.
    const order = own.findLast(isIt)
    // If no order passes, or the order has no lines, the optional chaining doesn't throw but
    // writes the text "undefined" into the address. Only the first line of an order is asked for
    // its goods.
    return `${screen}?order_id=${order?.order_id}&order_goods_id=${order?.lines[0]?.order_goods_id}`
  }
  // Takes the type first and the order later, so that `deliveredBy('store')` is itself a test that
  // `ofOrder` can hand to `findLast`.
  const deliveredBy =
    (type: Order['delivery']['type']) =>
    ({ delivery }: Order) =>
      delivery.type === type
  const { goods_id } = goodsNamed('维生素C片')
  return [
    `/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('复方丹参片')).sku_id}`,
    `/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('川贝枇杷膏')).sku_id}`,
    `/otherpages/goods/evaluate/evaluate?goods_id=${goods_id}`,
    `/promotionpages/seckill/detail/detail?id=${goods_id}`,
    `/promotionpages/presale/detail/detail?id=${goodsNamed('流感抗原检测试剂').goods_id}`,
    '/promotionpages/topics/detail/detail?topic_id=1',
    '/promotionpages/topics/goods_detail/goods_detail?id=1000',
    '/promotionpages/groupbuy/detail/detail?groupbuy_id=3',
    '/promotionpages/huangou/detail/detail?getfree_id=3',
    '/promotionpages/pintuan/detail/detail?pintuan_id=2',
    '/promotionpages/pintuan/order/order?pintuan_id=1&group_id=1',
    '/promotionpages/rebate/rebate/detail?pinfan_id=2',
    '/promotionpages/bargain/detail/detail?bargain_id=5',
    '/promotionpages/combo/detail/detail?bl_id=1',
    '/promotionpages/bale/detail/detail?id=1',
    '/promotionpages/point/detail/detail?id=1',
    ofOrder('/copyPage/order/detail/detail', deliveredBy('express')),
    ofOrder('/copyPage/order/detail_local_delivery/detail_local_delivery', deliveredBy('local')),
    ofOrder('/copyPage/order/detail_pickup/detail_pickup', deliveredBy('store')),
    ofOrder('/copyPage/order/detail_virtual/detail_virtual', deliveredBy('virtual')),
    ofOrder('/otherpages/order/logistics/logistics', ({ status }) => status === 'shipped'),
    ofOrder('/otherpages/order/refund/refund', ({ status }) => status === 'paid'),
    ofOrder('/otherpages/order/evaluate/evaluate', canEvaluate),
    '/otherpages/game/turntable/turntable?id=1',
    '/otherpages/game/smash_eggs/smash_eggs?id=2',
    '/otherpages/game/cards/cards?id=3',
    '/otherpages/blindBox/index/index?blindbox_id=1',
    '/otherpages/blindBox/goods_list/goods_list?blindbox_id=1',
    '/otherpages/goods/coupon_receive/coupon_receive?coupon_type_id=1',
    '/otherpages/store_notes/note_detail/note_detail?note_id=2',
    '/otherpages/notice/detail/detail?notice_id=2',
    '/otherpages/help/detail/detail?id=1',
    '/otherpages/index/storedetail/storedetail?store_id=1',
    ...['PROMOTIONS', 'GAMES', 'CATEGORIES', 'SERVICES'].map(
      (name) => `/otherpages/diy/diy/diy?name=${name}`,
    ),
  ]
}
