import { toCents } from '../../src/services/money.ts'
import { chineseMedicine } from './departments/chineseMedicine.ts'
import { devices } from './departments/devices.ts'
import { health } from './departments/health.ts'
import { herbs } from './departments/herbs.ts'
import { services } from './departments/services.ts'
import { westernMedicine } from './departments/westernMedicine.ts'
import type { Department, Particulars, Row } from './table.ts'

/** A goods item in one of its sizes. */
export interface Sku {
  sku_id: number
  goods: Goods
  /** What the customer chose, a value for each of the goods' `choices`. */
  values: string[]
  /** In cents. */
  price: number
  /** The stock at the shop's start. */
  stock: number
}

export interface Goods extends Particulars {
  goods_id: number
  name: string
  maker: string
  use: string
  /** A category of each of the three levels. */
  categories: { id: number; name: string }[]
  unit: string
  choices: string[]
  skus: Sku[]
}

/** Different amounts of stock, in sales packs. */
const stocks = [860, 240, 36, 1500, 128, 8, 420]

function goodsOf(goods_id: number, row: Row, shelf: Particulars & Pick<Goods, 'use' | 'categories'>): Goods {
  const [name, maker, sizes, particulars] = row
  const goods: Goods = {
    unit: '盒',
    choices: ['规格'],
    ...shelf,
    ...particulars,
    goods_id,
    name,
    maker,
    skus: [],
  }
  const { stock, pack = 1, choices } = goods
  goods.skus = Object.entries(sizes).map(([size, price], index) => ({
    sku_id: goods_id * 10 + index,
    goods,
    values: choices.length > 1 ? size.split('/') : [size],
    price: toCents(price),
    // Without a given `stock`, some sizes are sold out, but never the first one.
    stock: stock ?? ((goods_id + index) % 9 || !index ? (stocks[(goods_id + 3 * index) % 7] ?? 0) * pack : 0),
  }))
  return goods
}

const departments: Department[] = [westernMedicine, chineseMedicine, herbs, devices, health, services]

/** All goods of the shop, including those taken off the shelves. */
export const catalogue: Goods[] = departments.flatMap(({ name, groups, ...common }, first) =>
  Object.entries(groups).flatMap(([group, shelves], second) =>
    Object.entries(shelves).flatMap(([shelf, { goods, ...particulars }], third) => {
      const groupId = (first + 1) * 100 + second + 1
      const shelfId = groupId * 100 + third + 1
      const categories = [
        { id: first + 1, name },
        { id: groupId, name: group },
        { id: shelfId, name: shelf },
      ]
      return goods.map((row, index) =>
        goodsOf(shelfId * 100 + index + 1, row, { ...common, ...particulars, categories }),
      )
    }),
  ),
)

const byId = new Map(catalogue.map((goods) => [goods.goods_id, goods]))
const byName = new Map(catalogue.map((goods) => [goods.name, goods]))
const skuById = new Map(catalogue.flatMap(({ skus }) => skus).map((sku) => [sku.sku_id, sku]))

export const goodsById = (id: number | string | undefined) => byId.get(Number(id))
export const skuOf = (id: number | string | undefined) => skuById.get(Number(id))

/** The size that lists show. */
export function mainSku({ name, skus: [first] }: Goods): Sku {
  if (!first) throw new Error(`${name} comes in no size`)
  return first
}

/** The goods that a promotion's table names. */
export function goodsNamed(name: string): Goods {
  const goods = byName.get(name)
  if (!goods) throw new Error(`No goods are called ${name}`)
  return goods
}

/** The makers, which customers know as brands. */
export const makers = [...new Set(catalogue.map(({ maker }) => maker))]
