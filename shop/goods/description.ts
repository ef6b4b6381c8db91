/*
 * Builds the descriptive fields of goods from their catalogue entry: picture paths, dates,
 * approval numbers, labels and colours. Many values are calculated from `goods_id`, so an item
 * keeps the same ones between requests, while its dates move along with today. `descriptionOf`
 * combines the size, picture and attributes into one set of fields.
 */
import type { GoodsAttributes } from '../../src/features/goods/contract.ts'
import type { Goods, Sku } from '../catalogue/catalogue.ts'
import { labels } from '../catalogue/table.ts'

export const sizeOf = ({ values }: Sku) => values.join(' ')

/** A picture of the package; the file's name says what is printed on it. */
export const pictureOf = (sku: Sku, number = 1) => {
  // The first picture has no number in its name; the second ends in `-2.jpg`.
  const { name, maker } = sku.goods
  const file = [name, sizeOf(sku), maker].join('_').replace('%', '%25')
  return `upload/goods/${file}${number > 1 ? `-${number}` : ''}.jpg`
}

/** A day this many months from now. A negative number gives a day in the past. */
function inMonths(months: number) {
  const day = new Date()
  // The day is set together with the month and lies between 1 and 27, so it exists in every month
  // and can't spill into the next. For 14 months it is the 15th, for -22 the 23rd.
  day.setMonth(day.getMonth() + months, 1 + (Math.abs(months) % 27))
  return day.toISOString().slice(0, 10)
}

/**
 * Goods labelled as close to expiry have 4 months left, others 14 to 30. A `goods_id` of 20 gives
 * 14 + 3 = 17.
 */
const monthsLeft = ({ goods_id, labels }: Goods) => (labels?.includes('近效期') ? 4 : 14 + (goods_id % 17))

export const attributesOf = (sku: Sku): Partial<GoodsAttributes> => {
  const { goods } = sku
  const { goods_id, maker, herbal, place, insured, tender } = goods
  // Herbal goods show a production date 36 months before the end of this span: with 17 months
  // left, that is 19 months ago. As the span is at most 30 months, the date is in the past. Other
  // goods show the end of the span itself, and virtual goods an empty text.
  const months = monthsLeft(goods)
  return {
    attr_specs: sizeOf(sku),
    attr_factory: maker,
    ...(herbal
      ? {
          attr_place: place,
          attr_goods_attr: goods_id % 2 ? '统装' : '选装',
          attr_production_date: inMonths(months - 36),
        }
      : { attr_validity: goods.virtual ? '' : inMonths(months) }),
    attr_country_code: insured && (tender || goods_id % 3 === 0) ? `X99Y${goods_id}${sku.sku_id % 10}01` : '',
  }
}

/** The number that a medicine or device was approved under. */
export const approvalOf = ({ goods_id, insured, herbal, scope }: Goods) =>
  insured
    ? `国药准字Z9999${String(goods_id % 10_000).padStart(4, '0')}`
    : scope && !herbal
      ? `示例械注准${goods_id}`
      : ''

/** The fields that describe a goods item in every record. */
export const descriptionOf = (sku: Sku) => {
  const { goods } = sku
  return {
    goods_id: goods.goods_id,
    sku_id: sku.sku_id,
    goods_name: goods.name,
    sku_name: `${goods.name} ${sizeOf(sku)}`,
    goods_image: pictureOf(sku),
    sku_image: pictureOf(sku),
    unit: goods.unit,
    is_medicinal: goods.herbal ? 1 : 0,
    attr: attributesOf(sku),
  }
}

export const labelsOf = (goods: Goods) =>
  (goods.labels ?? []).map((label_name) => ({
    label_name,
    label_color: labels[label_name],
    font_color: '#ffffff',
  }))

/**
 * The font colours are generated from the list of names at the end, so a new tag needs both its
 * background colour and its name in that list.
 */
export const tagColours = {
  getfree_background_color: '#6d3fc0',
  seckill_background_color: '#c8341f',
  discount_background_color: '#b8480a',
  wholesale_background_color: '#1264c8',
  country_code_background_color: '#0f766e',
  collect_background_color: '#8a5a00',
  trace_code_background_color: '#b3335f',
  ...Object.fromEntries(
    ['getfree', 'seckill', 'discount', 'wholesale', 'country_code', 'collect', 'trace_code'].map((tag) => [
      `${tag}_font_color`,
      '#ffffff',
    ]),
  ),
}
