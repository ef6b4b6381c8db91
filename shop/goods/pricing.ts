/** The money rules that lists, carts, checkouts and orders share. Amounts are in cents. */

/** What a goods item costs a customer now. */
export interface Terms {
  price: number
  /** The customer's own price; only given if it is the lowest. */
  memberPrice?: number
  special?: Special
  /** Wholesale prices by rising quantity. */
  steps?: PriceStep[]
}

/** A discount or a flash sale. */
interface Special {
  kind: 'discount' | 'seckill'
  price: number
  /** The least quantity. */
  from: number
  /** The most units at this price; 0 for no limit. */
  limit: number
  /** Only whole multiples get the price. */
  multiple: number
}

interface PriceStep {
  from: number
  price: number
  /** The most units at this price; 0 for no limit. */
  limit: number
}

/** The price of one unit in force, as lists show it. */
export const currentPrice = ({ price, memberPrice, special }: Terms) => memberPrice ?? special?.price ?? price

const upTo = (num: number, limit: number) => (limit ? Math.min(num, limit) : num)

/** The units that are charged below the full price. */
function reduced({ memberPrice, special, steps }: Terms, num: number) {
  const step = steps?.filter(({ from }) => num >= from).at(-1)
  if (step) return { price: step.price, num: upTo(num, step.limit) }
  if (memberPrice !== undefined) return { price: memberPrice, num }
  if (!special || num < special.from) return undefined
  const { price, limit, multiple } = special
  return { price, num: Math.floor(upTo(num, limit) / multiple) * multiple }
}

/** A number of units at one price. */
export interface Charge {
  price: number
  num: number
}

/** How many units are charged at which price. */
export function charges(terms: Terms, num: number): Charge[] {
  const part = reduced(terms, num)
  const rest = { price: terms.price, num: num - (part?.num ?? 0) }
  return [...(part ? [part] : []), rest].filter((charge) => charge.num > 0)
}

export const amountOf = (terms: Terms, num: number) => sumOf(charges(terms, num))

export const sumOf = (parts: Charge[]) => parts.reduce((sum, { price, num }) => sum + price * num, 0)

/** How much of a goods item a customer may buy. */
export interface QuantityRules {
  unit: string
  stock: number
  /** The least quantity, sold in its multiples. */
  pack: number
  /** The most units for an order, and for the customer altogether; 0 for no limit. */
  perOrder: number
  perCustomer: number
  /** What the customer has bought before. */
  purchased: number
  /** How many units of the goods' other sizes the same order has. */
  beside?: number
}

/** Why a quantity can't be bought, and which one could be bought instead; 0 if none can. */
interface QuantityRefusal {
  message: string
  possible: number
}

export function checkQuantity(rules: QuantityRules, num: number): QuantityRefusal | undefined {
  const { unit, stock, pack, perOrder, perCustomer, purchased, beside = 0 } = rules
  const forOrder = perOrder ? Math.max(perOrder - beside, 0) : Infinity
  const forCustomer = perCustomer ? Math.max(perCustomer - purchased - beside, 0) : Infinity
  const most = Math.min(stock, forOrder, forCustomer)
  const refuse = (message: string, wanted: number) => ({ message, possible: packsOf(rules, wanted, most) })
  if (num > most) {
    if (most === stock) return refuse('库存不足', most)
    if (most === forOrder) return refuse(`该商品每次最多购买${perOrder}${unit}`, most)
    const before = purchased ? `，您已购买了${purchased}${unit}` : ''
    return refuse(`该商品每人限购${perCustomer}${unit}${before}`, most)
  }
  if (num < pack) return refuse(`该商品${pack}${unit}起售`, pack)
  // What is left of the stock may be less than a full pack.
  if (num % pack && num !== stock) return refuse(`该商品须按${pack}${unit}的倍数购买`, num)
  return undefined
}

/** The wanted quantity in whole packs; 0 if that is more than can be bought. */
function packsOf({ pack }: QuantityRules, wanted: number, most: number) {
  const packs = Math.floor(wanted / pack) * pack
  return packs <= most ? packs : 0
}
