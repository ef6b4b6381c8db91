/*
 * Builds the promotion fields of a goods record. offersOf collects a part for each kind of offer
 * and spreads the parts into one object; a kind that doesn't apply gives an empty object and adds
 * nothing. Where two parts set the same field, the later one wins, so their order matters. A
 * presale returns early and shuts out the rest. Amounts are formatted by the yuan function that
 * the caller passes in, which is how they stay hidden from customers who may not see prices.
 */
import type { GoodsRecord } from '../../src/features/goods/detailContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { mainSku, type Goods, type Sku } from '../catalogue/catalogue.ts'
import { packagesWith } from '../catalogue/offers/bundlings.ts'
import { periodOf, offerWith } from '../catalogue/offers/offer.ts'
import { presales } from '../catalogue/offers/presales.ts'
import { tieInOf, tiedTo, type TieIn } from '../catalogue/offers/tieIns.ts'
import { tradeUpOf, type TradeUpOffer } from '../catalogue/offers/tradeUps.ts'
import type { Sent } from '../protocol.ts'
import { descriptionOf } from './description.ts'
import type { Terms } from './pricing.ts'
import { specialFor, type Viewer } from './viewer.ts'

type Offers = Pick<
  Sent<GoodsRecord>,
  | 'promotion_label'
  | 'promotion_info'
  | 'promotion_type'
  | 'end_time'
  | 'goods_min'
  | 'goods_limit'
  | 'is_member_discount'
  | 'seckill_price'
  | 'wholesale_goods_id'
  | 'is_getfree'
  | 'get_free_goods'
  | 'bl_id'
  | 'bundle_goods'
  | 'is_commodity'
>

/** Formats an amount, or leaves it empty for customers who may not see prices. */
type Yuan = (cents: number) => string

const offered = ({ goods, steps, limit }: TradeUpOffer, yuan: Yuan) => {
  const sku = mainSku(goods)
  const { unit, goods_id } = goods
  const [first] = steps
  // The first step is repeated at the top level beside the full ladder. Without steps, count and
  // num are undefined and the price is a formatted 0.
  return {
    goods_id,
    sku_name: descriptionOf(sku).sku_name,
    unit,
    count: first?.count,
    num: first?.num,
    price: yuan(first?.price ?? 0),
    limit,
    ladder_json: steps.map(({ count, num, price }) => ({
      mainRang: count,
      rang: num,
      rangPrice: yuan(price),
      unit,
    })),
    goods: descriptionOf(sku),
  }
}

function tradeUp(goods: Goods, yuan: Yuan) {
  const offer = tradeUpOf(goods)
  if (!offer) return {}
  const { kinds, offers } = offer
  // A single offer with two or more steps marks the whole trade-up as a ladder.
  return {
    is_getfree: true,
    get_free_goods: {
      is_ladder: offers.some(({ steps }) => steps.length > 1) ? 1 : 0,
      goods_range: kinds,
      getFreeGoods: offers.map((each) => offered(each, yuan)),
    },
  }
}

/**
 * The main goods join the list as its last line, with pid 0. The other lines point to them: if the
 * main goods have goods_id 7, the others get pid 7.
 */
const tiedGoods = ({ main, count, others }: TieIn) => ({
  main_goods: { count },
  bundleSaleGoods: [...others, { goods: main, count }].map((line) => ({
    pid: line.goods === main ? 0 : main.goods_id,
    count: line.count,
    goods: descriptionOf(mainSku(line.goods)),
  })),
})

function wholesale({ goods_id }: Goods, { steps }: Terms, yuan: Yuan) {
  // This also catches an empty list, for which Math.min would give Infinity.
  if (!steps?.length) return {}
  const prices = steps.map(({ price }) => price)
  return {
    promotion_label: 'wholesale',
    wholesale_goods_id: goods_id,
    promotion_info: {
      min_price: yuan(Math.min(...prices)),
      max_price: yuan(Math.max(...prices)),
      price_json: steps.map(({ price, from, limit }) => ({
        price: yuan(price),
        num: from,
        limit_num: limit,
      })),
    },
  }
}

function special(goods: Goods, viewer: Viewer, discount_price: string) {
  const offer = specialFor(goods, viewer)
  if (!offer) return {}
  const { kind, from, limit, multiple, end, isUsedUp } = offer
  const isDiscount = kind === 'discount'
  // A used-up offer loses its label but still sends its limits and end time. discount_price
  // arrives already formatted, so a hidden price stays hidden in seckill_price too.
  return {
    promotion_label: isUsedUp ? '' : kind,
    promotion_info: { goods_min: from, goods_limit: limit, num_multiple: multiple },
    promotion_type: isDiscount ? '1' : '0',
    goods_min: from,
    goods_limit: limit,
    end_time: end,
    is_member_discount: viewer.member && (isUsedUp ? 1 : 0),
    ...(!isDiscount && { seckill_price: discount_price }),
  }
}

/** The promotions that a goods item takes part in. */
export function offersOf(
  { goods }: Sku,
  viewer: Viewer,
  terms: Terms,
  yuan: Yuan,
  discount_price: string,
): Offers {
  // Goods may be in several packages; only the first is sent.
  const [pack] = packagesWith(goods)
  const tieIn = tieInOf(goods)
  const main = tiedTo(goods)?.main
  const presale = offerWith(presales, goods.goods_id)
  if (presale) return { promotion_type: 'presale', end_time: periodOf(presale, viewer.now).end }
  // wholesale must follow special: goods with both a discount and wholesale steps get the label
  // and info of the wholesale offer, as charges also prefer a step that is reached. The discount's
  // promotion_type '1', goods_min and end_time remain.
  return {
    ...special(goods, viewer, discount_price),
    ...wholesale(goods, terms, yuan),
    ...tradeUp(goods, yuan),
    ...(pack && { bl_id: pack.bl_id }),
    ...(tieIn && { bundle_goods: tiedGoods(tieIn) }),
    ...(main && { is_commodity: { mainGoods: { sku_id: mainSku(main).sku_id } } }),
  }
}

/**
 * Both branches return a string, so callers format amounts without asking about the right to see
 * them.
 */
export const yuanFor = (isVisible: boolean): Yuan => (isVisible ? formatCents : () => '')
