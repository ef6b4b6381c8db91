/** The form in which the shop's goods are written down: by department, group and shelf, the three levels of categories. */

/** What is the same for a whole department or shelf, unless a goods item says otherwise. */
export interface Particulars {
  /** The sales unit. */
  unit?: string
  /** What the customer chooses, such as the colour. The names of the sizes have a value for each choice, joined by "/". */
  choices?: string[]
  /** The business scope that the customer's certificates must grant. */
  scope?: number
  /** Shown as a Chinese herb, with its place of origin. */
  herbal?: boolean
  /** Where herbs come from. */
  place?: string
  /** Paid for by the medical insurance. */
  insured?: boolean
  /** The stock; some number that fits the goods by default. */
  stock?: number
  /** The least quantity, sold in its multiples. */
  pack?: number
  /** The most units for an order, or for a customer altogether. */
  perOrder?: number
  perCustomer?: number
  /** Groups that the shop's staff put the goods in. */
  labels?: LabelName[]
  /** Bought by the state's tender. */
  tender?: boolean
  /** Only customers of this type may buy it. All others just see the price. */
  onlyFor?: string
  /** Customers have to ask their salesman for the price. */
  onRequest?: boolean
  /** Takes no part in coupons and full reductions. */
  lowestPrice?: boolean
  freeShipping?: boolean
  /** Nothing to deliver. */
  virtual?: boolean
  video?: boolean
  /** Only sold by presale, before it is in stock. */
  presale?: boolean
  /** Taken off the shelves. */
  discontinued?: boolean
}

export const labels = {
  热销: '#c8341f',
  新品: '#0f766e',
  独家代理: '#6d3fc0',
  冷链配送: '#1264c8',
  近效期: '#8a5a00',
} as const
export type LabelName = keyof typeof labels
export const labelNames = Object.keys(labels) as LabelName[]

/** Name, maker, price in yuan by size, and particulars. */
export type Row = [name: string, maker: string, sizes: Record<string, number>, particulars?: Particulars]

interface Shelf extends Particulars {
  /** What its goods are used for. */
  use: string
  goods: Row[]
}

export interface Department extends Particulars {
  name: string
  groups: Record<string, Record<string, Shelf>>
}
