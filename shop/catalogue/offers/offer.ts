import { toCents } from '../../../src/services/money.ts'
import type { ShopState } from '../../state.ts'
import { goodsNamed, mainSku, type Goods, type Sku } from '../catalogue.ts'
import { currentRun } from './periods.ts'

/** A goods item that a promotion sells at prices of its own. Lists, details and checkouts all go by this record. */
export interface Offer {
  /** The promotion's own id, as in `pintuan_id`. */
  id: number
  goods: Goods
  lines: OfferLine[]
  /** Units sold this way before the shop started. */
  sold: number
  /** The promotion starts again as soon as it has ended. */
  run: { hours: number; shift: number }
}

/** A size of the goods in a promotion. */
export interface OfferLine {
  /** The id by which it is ordered, as in `pintuan_goods_id`. */
  id: number
  sku: Sku
  /** In cents. */
  price: number
  /** The promotion's stock at the shop's start. `stockOf` returns how many can still be bought. */
  stock: number
}

/**
 * An entry in a promotion's table, by the name of the goods: the price of the first size in yuan, the terms that this
 * promotion has, and its stock of each size. The prices of the other sizes are reduced by the same share.
 */
type Row<Terms> = [yuan: number, terms: Terms, stock?: number]

/** Rounds to 10 cents, so that the prices look real. */
const rounded = (cents: number) => Math.round(cents / 10) * 10

/** All sizes of a goods item in a promotion. `rate` is the share of the price that is left to pay. */
export const linesOf = ({ skus }: Goods, rate: number, id: number, stock = 200): OfferLine[] =>
  skus.map((sku, index) => ({ id: id * 10 + index, sku, price: rounded(sku.price * rate), stock }))

export const offersFrom = <Terms extends object>(table: Record<string, Row<Terms>>): (Offer & Terms)[] =>
  Object.entries(table).map(([name, [yuan, terms, stock]], index) => {
    const goods = goodsNamed(name)
    const id = index + 1
    return {
      ...terms,
      id,
      goods,
      lines: linesOf(goods, toCents(yuan) / mainSku(goods).price, id, stock),
      sold: 326 - 37 * index,
      run: { hours: 96, shift: 17 * index },
    }
  })

/** When the promotion has begun and when it ends, in seconds. */
export const periodOf = ({ run }: Pick<Offer, 'run'>, now: number) => currentRun(now, run)

type Id = string | number | undefined

export const offerWith = <Each extends Offer>(offers: readonly Each[], id: Id) =>
  offers.find((offer) => offer.id === Number(id))

/** The offer that has a line with this id, and the line. */
export function lineWith<Each extends { lines: OfferLine[] }>(offers: readonly Each[], id: Id) {
  for (const offer of offers) {
    const line = offer.lines.find((each) => each.id === Number(id))
    if (line) return { offer, line }
  }
  return undefined
}

/** This size of the goods, if it takes part. */
export const lineOf = ({ lines }: Pick<Offer, 'lines'>, sku_id: Id) =>
  lines.find(({ sku }) => sku.sku_id === Number(sku_id))

/** This size of the goods, or the first one if it doesn't take part. */
export const lineFor = (offer: Pick<Offer, 'lines'>, sku_id?: Id) => {
  const line = lineOf(offer, sku_id) ?? offer.lines[0]
  if (!line) throw new Error('An offer without goods')
  return line
}

/** How many can still be bought in the promotion. */
export const stockOf = (line: OfferLine, { stock }: Pick<ShopState, 'stock'>) =>
  Math.max(Math.min(stock.of(line), stock.of(line.sku)), 0)

/** How many of all sizes together can still be bought in the promotion. */
export const goodsStockOf = ({ lines }: Pick<Offer, 'lines'>, shop: Pick<ShopState, 'stock'>) =>
  lines.reduce((sum, line) => sum + stockOf(line, shop), 0)
