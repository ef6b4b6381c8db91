/*
 * Collects, from the offers in the shop's own lists, the data that each checkout expects to find
 * in storage. Offers are taken from the head of a list or found by a trait, so they follow the
 * shop's catalogue. Each call also changes the shop: it launches a bargain for the member, because
 * that checkout needs a `launch_id`.
 */
import type { Member } from '../../shop/account/members.ts'
import { catalogue, goodsNamed, mainSku } from '../../shop/catalogue/catalogue.ts'
import { packages } from '../../shop/catalogue/offers/bundlings.ts'
import { specialFor } from '../../shop/goods/viewer.ts'
import { bales } from '../../shop/promotions/bale/offers.ts'
import { bargains } from '../../shop/catalogue/offers/bargains.ts'
import { groupbuys } from '../../shop/promotions/groupbuy/offers.ts'
import type { Offer } from '../../shop/catalogue/offers/offer.ts'
import { pinfans } from '../../shop/promotions/pinfan/offers.ts'
import { pintuans } from '../../shop/promotions/pintuan/offers.ts'
import { pointOffers } from '../../shop/promotions/point/offers.ts'
import { presales } from '../../shop/catalogue/offers/presales.ts'
import { topics } from '../../shop/promotions/topic/offers.ts'
import type { ShopState } from '../../shop/state.ts'

/** A place in a new group. */
const place = ([offer]: readonly Offer[]) => ({ pintuan_goods_id: offer?.lines[0]?.id, group_id: 0, num: 1 })

/**
 * Specials depend on the member and on the moment, given in seconds, so the goods are searched for
 * at each call. If none is in such a sale now, both ids are undefined and `num` is 1.
 */
function flashSale(shop: ShopState, member: Member) {
  const viewer = { shop, member, now: Date.now() / 1000 }
  const goods = catalogue.find((each) => specialFor(each, viewer)?.kind === 'seckill')
  const num = (goods && specialFor(goods, viewer)?.from) ?? 1
  return { seckill_id: goods?.goods_id, sku_id: goods && mainSku(goods).sku_id, num }
}

/** What a customer may order in each checkout, by the name under which its goods screen stores it. */
export function orderSeeds(shop: ShopState, member: Member) {
  // Without a bargain or a line in it, its entry below is undefined and nothing is launched.
  const [bargain] = bargains
  const [line] = bargain?.lines ?? []
  const presale = presales.find(({ is_deposit_back }) => is_deposit_back)
  // One of each of the first three goods, or fewer if the bale has fewer. The checkout gets this
  // list as a JSON string, not as an array.
  const chosen = bales[0]?.goods.slice(0, 3).map((goods) => ({ sku_id: mainSku(goods).sku_id, num: 1 }))
  return {
    orderCreateData: { sku_id: mainSku(goodsNamed('复方丹参片')).sku_id, num: 2 },
    seckillOrderCreateData: flashSale(shop, member),
    topicOrderCreateData: { topic_goods_id: topics[0]?.lines[0]?.id, num: 2 },
    groupbuyOrderCreateData: { groupbuy_id: 1, sku_id: groupbuys[0]?.lines[0]?.sku.sku_id, num: 5 },
    pintuanOrderCreateData: place(pintuans),
    pinfanOrderCreateData: place(pinfans),
    bargainOrderCreateData: bargain &&
      line && { launch_id: shop.bargains.launch({ offer: bargain, line }, member).launch_id },
    baleOrderCreateData: { bale_id: bales[0]?.id, sku_list_json: JSON.stringify(chosen) },
    comboOrderCreateData: { bl_id: packages[0]?.bl_id, num: 1 },
    presaleOrderCreateData: { presale_id: presale?.id, sku_id: presale?.lines[0]?.sku.sku_id, num: 2 },
    /** Needs no money. */
    exchangeOrderCreateData: { id: pointOffers.find(({ kind }) => kind === 'coupon')?.id, num: 1 },
  }
}
