import { toCents } from '../../src/services/money.ts'
import { makers, type Goods } from '../catalogue/catalogue.ts'
import { labelNames } from '../catalogue/table.ts'
import { approvalOf } from './description.ts'
import { soldOf } from './stock.ts'

/** A goods item that a list may show. */
export interface Candidate {
  goods: Goods
  /** In cents; absent when the customer may not see it. */
  price?: number
  stock: number
  /** The kinds of promotions that it takes part in. */
  promotions: string[]
}

const textOf = (goods: Goods) =>
  [
    goods.name,
    goods.maker,
    approvalOf(goods),
    goods.use,
    ...goods.categories.map(({ name }) => name),
    ...goods.skus.flatMap(({ values }) => values),
  ]
    .join(' ')
    .toLowerCase()

/** Customers also search for what goods are used for, as in 感冒用药. */
const isIn = (text: string) => (word: string) => {
  const use = word.replace(/用药$/, '')
  return text.includes(word) || (use.length > 1 && text.includes(use))
}

/** The filters of a list. Goods with a hidden price never match a price range, so that nobody can guess the price. */
const filters = {
  keyword: ({ goods }, words) =>
    words
      .toLowerCase()
      .split(/\s+/)
      .every(isIn(textOf(goods))),
  category_id: ({ goods }, id) => goods.categories.some((category) => category.id === Number(id)),
  labelsId: ({ goods }, id) => goods.labels?.some((label) => label === labelNames[Number(id) - 1]) ?? false,
  brand_id: ({ goods }, id) => goods.maker === makers[Number(id) - 1],
  goods_id_arr: ({ goods }, ids) => ids.split(',').map(Number).includes(goods.goods_id),
  is_free_shipping: ({ goods }) => Boolean(goods.freeShipping),
  is_ifstock: ({ stock }) => stock > 0,
  activity_type: ({ promotions }, kind) => promotions.includes(kind),
  min_price: ({ price = NaN }, least) => price >= toCents(least),
  max_price: ({ price = NaN }, most) => price <= toCents(most),
} satisfies Record<string, (candidate: Candidate, value: string) => boolean>

type FilterName = keyof typeof filters
const filterNames = Object.keys(filters) as FilterName[]

/** The filters and the order of a list. Empty fields and 0 are ignored. */
export type Wanted = Partial<Record<FilterName | 'order' | 'sort', string>>

const orders: Record<string, (one: Candidate, other: Candidate) => number> = {
  sale_num: (one, other) => soldOf(one.goods) - soldOf(other.goods),
  manufactor: (one, other) => one.goods.maker.localeCompare(other.goods.maker, 'zh-Hans-CN'),
  discount_price: ({ price: one = 0 }, { price: other = 0 }) => one - other,
}

/** The candidates that fit, in the order asked for. */
export function search(candidates: Candidate[], wanted: Wanted): Candidate[] {
  const chosen = filterNames.flatMap((name) => {
    const value = wanted[name]?.trim()
    return value && value !== '0' ? [(candidate: Candidate) => filters[name](candidate, value)] : []
  })
  const found = candidates.filter((candidate) => chosen.every((fits) => fits(candidate)))
  const compare = orders[wanted.order ?? '']
  if (!compare) return found
  const direction = wanted.sort === 'asc' ? 1 : -1
  found.sort((one, other) => direction * compare(one, other))
  // Hidden prices come last in both directions.
  const isHidden = ({ price }: Candidate) => wanted.order === 'discount_price' && price === undefined
  return [...found.filter((candidate) => !isHidden(candidate)), ...found.filter(isHidden)]
}
