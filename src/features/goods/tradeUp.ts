import { formatCents, toCents } from '@/services/money'
import type { GoodsSku, TradeUpOffer } from './contract'

/** The fields of a goods item that its trade-up offers depend on. */
type Bought = Pick<GoodsSku, 'goods_id' | 'unit' | 'num' | 'get_free_goods'>

interface Trade {
  /** How much of the goods must be bought, as in "10盒". */
  bought: string
  /** The price for each unit obtained, and how many. */
  price: string
  count: number
  /** What is obtained, with its unit. */
  name: string
}

const unitOf = ({ unit }: { unit: string }) => unit || '盒'

/** The offer is for more of the same goods. */
const isOwn = (goods: Bought, offer: TradeUpOffer) => offer.goods_id === goods.goods_id

function tradeText({ bought, price, count, name }: Trade) {
  const total = toCents(price, count)
  // The shop sends no prices to customers who may not see them.
  const cost = Number.isNaN(total) ? '可' : `+${formatCents(total)}元`
  return `单次购买本商品${bought}${cost}换购${count}${name}`
}

/** What an offer says on the goods' own screen and in its selector: all steps, and the limit. */
export function returnFreeText(goods: Bought, offer: TradeUpOffer): string[] {
  const unit = unitOf(goods)
  const name = unitOf(offer) + (isOwn(goods, offer) ? '本品' : offer.sku_name)
  if (goods.get_free_goods?.is_ladder) {
    return offer.ladder_json.map(({ mainRang, rang, rangPrice }) =>
      tradeText({ bought: mainRang + unit, price: rangPrice, count: rang, name }),
    )
  }
  const { count, num, price, limit } = offer
  const limitText = limit > 0 ? `,限购${limit}${unit}` : ''
  return [tradeText({ bought: count + unit, price, count: num, name }) + limitText]
}

/** What the offers bring for the quantity at hand, a line for each. Offers of the same goods come first. */
export function tradeUpMessages(goods: Bought): string[] {
  const { is_ladder = 0, getFreeGoods = [] } = goods.get_free_goods ?? {}
  const own = getFreeGoods.find((offer) => isOwn(goods, offer))
  const offers = own ? [own, ...getFreeGoods.filter((offer) => offer !== own)] : getFreeGoods
  return offers.flatMap((offer) => {
    const name = isOwn(goods, offer) ? '本品' : offer.goods.goods_name
    return is_ladder > 0 ? steppedMessage(goods, offer, name) : plainMessage(goods, offer, name)
  })
}

function plainMessage(goods: Bought, offer: TradeUpOffer, name: string) {
  const { count, num, price } = offer
  return tradeText({ bought: count + unitOf(goods), price, count: num, name: unitOf(offer) + name })
}

function steppedMessage(goods: Bought, { ladder_json }: TradeUpOffer, name: string) {
  if (!ladder_json.length) return []
  // The shop lists the steps so that the last one reached applies.
  const step = ladder_json.findLast(({ mainRang }) => goods.num >= mainRang)
  if (step) {
    const { mainRang, rang, rangPrice } = step
    const bought = mainRang + unitOf(goods)
    return tradeText({ bought, price: rangPrice, count: rang, name: unitOf(step) + name })
  }
  const least = Math.min(...ladder_json.map(({ mainRang }) => mainRang))
  return `购买本商品${least}${unitOf(goods)}，即可参与换购${name}`
}
