import { readAs } from '../../src/platform/json.ts'
import { mainSku } from '../catalogue/catalogue.ts'
import { tradeUpOf, type TradeUpOffer } from '../catalogue/offers/tradeUps.ts'
import { descriptionOf } from '../goods/description.ts'
import { yuanFor } from '../goods/offers.ts'
import { checkGoods } from '../goods/purchase.ts'
import { rightTo, type Viewer } from '../goods/viewer.ts'
import { Refusal } from '../refusal.ts'
import { lineAt, type BasketLine } from './basket.ts'

/**
 * How many of the offered goods a customer who buys `bought` units may take, and the price of each. `count` is the
 * quantity that has to be bought.
 */
function takeable({ steps, limit }: TradeUpOffer, bought: number) {
  const reached = steps.filter(({ count }) => count <= bought).at(-1)
  const { count, num, price } = reached ?? steps[0] ?? { count: Infinity, num: 0, price: 0 }
  // A single step applies again for every further `count` units.
  const times = reached && steps.length === 1 ? Math.floor(bought / count) : 1
  return { count, num: Math.min(num * times, limit || Infinity), price }
}

/** The lines that have an offer. Of several sizes of the same goods, only the first one has it. */
const carriers = (lines: BasketLine[]) =>
  lines.filter(({ goods, isFixed }, index) => {
    const first = lines.findIndex((line) => line.goods === goods && !line.isFixed)
    return !isFixed && first === index && tradeUpOf(goods)
  })

/** The offer of a line, as the checkout shows it. */
export function tradeUpOffer(line: BasketLine, lines: BasketLine[], viewer: Viewer) {
  const tradeUp = carriers(lines).includes(line) && tradeUpOf(line.goods)
  if (!tradeUp) return null
  const getFreeGoods = tradeUp.offers.map((offer) => {
    const sale_control = rightTo(offer.goods, viewer)
    const yuan = yuanFor(Boolean(sale_control.view_price))
    const { count, num, price } = takeable(offer, line.num)
    return {
      goods_id: offer.goods.goods_id,
      count,
      num,
      limit: offer.limit,
      price: yuan(price),
      goods_total: yuan(price * num),
      sale_control,
      goods: descriptionOf(mainSku(offer.goods)),
    }
  })
  return {
    goods_range: tradeUp.kinds,
    count: Math.min(...getFreeGoods.map(({ count }) => count)),
    getFreeGoods,
  }
}

const anyChoice: Record<string, unknown> = {}

/** The offered goods that the customer has ticked. `chosen` has their ids, by the id of the goods that they come with. */
export function tradeUpLines(lines: BasketLine[], chosen: string | undefined, viewer: Viewer): BasketLine[] {
  const idsByGoods = readAs(chosen, anyChoice)
  return carriers(lines).flatMap(({ goods, num: bought }) => {
    const { kinds = 0, offers = [] } = tradeUpOf(goods) ?? {}
    const ids = new Set(readAs(idsByGoods[goods.goods_id], [0]))
    if (kinds && ids.size > kinds) throw new Refusal(`换购商品最多可选${kinds}个`)
    return [...ids].map((id) => {
      const offer = offers.find((each) => each.goods.goods_id === id)
      const { count, num, price } = offer ? takeable(offer, bought) : { count: Infinity, num: 0, price: 0 }
      if (!offer || count > bought) throw new Refusal('未达到换购条件，请重新选择换购商品')
      const sku = mainSku(offer.goods)
      checkGoods(sku, viewer)
      return lineAt([{ price, num }], sku, { offer: 'getfree', isFixed: true })
    })
  })
}
