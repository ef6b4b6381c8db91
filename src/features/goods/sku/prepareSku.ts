import type { GoodsRecord } from '../detailContract'
import { priceInForce, singlePrice } from '../price'

/** Fields that the shop sends beside a detail record. */
type Beside = 'promotion_label' | 'promotion_info' | 'promotion_color' | 'goods_relation'

/** An answer with a goods item, and what the shop sends beside it. */
interface SkuReply<Sku> {
  timestamp: number
  data?: Partial<Pick<GoodsRecord, Beside>> & {
    goods_sku_detail?: Sku
  }
}

/** What differs between ordinary goods and those of the promotions. */
export interface SkuRules<Sku> {
  /** The price in force. */
  price: (sku: Sku) => string
  /** The stock of the promotion, if it has one of its own. */
  stock?: (sku: Sku) => number | undefined
  /** The seconds until the promotion ends, absent when it isn't running; from `end_time` by default. */
  timeLeft?: (sku: Sku, timestamp: number) => number | undefined
}

/** What the preparation adds to a goods item. */
interface Preparation {
  /** The paths of its pictures. */
  slides: string[]
  show_price: string
  /** When its discount or promotion ends by this phone's clock, in milliseconds; 0 when none is running. */
  endsAt: number
}
export type PreparedSku<Sku extends GoodsRecord = GoodsRecord> = Sku & Preparation

const untilEnd = ({ end_time }: GoodsRecord, timestamp: number) =>
  end_time > timestamp ? end_time - timestamp : undefined

export const ordinary: SkuRules<GoodsRecord> = { price: singlePrice }

/**
 * Makes a goods item ready for the screen. Absent when the answer has none. A discount or presale that has ended is
 * removed, so `promotion_type` "presale" means that it can be ordered now.
 */
export function prepareSku<Sku extends GoodsRecord>(
  { data, timestamp }: SkuReply<Sku>,
  rules: SkuRules<Sku>,
): PreparedSku<Sku> | undefined {
  const sku = data?.goods_sku_detail
  if (!sku) return undefined
  const secondsLeft = (rules.timeLeft ?? untilEnd)(sku, timestamp)
  const isRunning = secondsLeft !== undefined
  const hasEnded = (sku.end_time > 0 || sku.promotion_type === 'presale') && !isRunning
  const goods = {
    ...sku,
    unit: sku.unit || '件',
    stock: rules.stock?.(sku) ?? sku.stock,
    promotion_type: hasEnded ? '0' : sku.promotion_type,
    promotion_label: data.promotion_label || sku.promotion_label,
    promotion_info: data.promotion_info ?? sku.promotion_info,
    ...(hasEnded && sku.promotion_type === '1' && withoutDiscount(sku)),
    promotion_color: data.promotion_color ?? sku.promotion_color,
    goods_relation: data.goods_relation ?? sku.goods_relation,
    goods_attr_format: joinValues(sku.goods_attr_format),
    slides: slidesOf(sku),
    endsAt: isRunning ? Date.now() + secondsLeft * 1000 : 0,
  }
  return { ...goods, show_price: rules.price(goods) }
}

/** The shop may still send a discount that has ended. */
const withoutDiscount = ({ price, member_price }: GoodsRecord) => ({
  discount_price: priceInForce({ price, member_price }),
  promotion_label: '',
  promotion_info: undefined,
  goods_min: undefined,
  goods_limit: 0,
})

/** Goods with specifications also show the pictures that these have in common. */
const slidesOf = ({ sku_images, goods_image, goods_spec_format }: GoodsRecord) =>
  [sku_images, goods_spec_format ? goods_image : ''].join(',').split(',').filter(Boolean)

/** An attribute comes once for each of its values. Some have no id, but a name. */
function joinValues(attributes: GoodsRecord['goods_attr_format']) {
  const joined = new Map<string, (typeof attributes)[number]>()
  for (const attribute of attributes) {
    const { attr_name, attr_value_id, attr_value_name } = attribute
    const attr_id = attribute.attr_id || attr_name
    const first = joined.get(attr_id)
    if (!first) joined.set(attr_id, { ...attribute, attr_id })
    else if (first.attr_value_id !== attr_value_id) first.attr_value_name += `、${attr_value_name}`
  }
  return [...joined.values()]
}
