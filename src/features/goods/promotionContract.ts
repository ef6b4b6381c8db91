import { asSent, partOf } from '../../platform/json.ts'
import { endpoint, typed } from '../../services/endpoint.ts'
import { noGoodsRecord } from './detailContract.ts'

/** What a goods item has in a promotion. Each promotion fills in its own fields. */
const noPromotionFields = {
  /** This SKU in a group purchase, group rebate, topic or bargain. */
  id: 0,
  is_discount: 0,

  /** Flash sale, with its time in seconds after midnight. */
  seckill_id: 0,
  seckill_start_time: 0,
  seckill_end_time: 0,

  /** Group purchase and group rebate. */
  pintuan_id: 0,
  pinfan_id: 0,
  /** The price when joining a group; `promotion_price` is the one for starting a group. */
  pintuan_price: '',

  /** The greatest quantity of a group purchase or group rebate, the least of a group-buy. */
  buy_num: 0,
  groupbuy_id: 0,
  groupbuy_price: '',

  bargain_id: 0,
  /** The lowest price that a bargain can reach. */
  floor_price: '',
  bargain_stock: 0,

  topic_id: 0,
  topic_price: '',

  /** The greatest quantity; 0 for no limit. */
  presale_num: 0,
  presale_stock: 0,
  presale_deposit: '',
  /** What the deposit counts for. */
  presale_price: '',

  /** Points exchange. */
  exchange_id: 0,
  /** 1 goods, 2 a coupon, 3 a red packet. */
  type: asSent,
  point: 0,
  exchange_price: '',
  /** Above 0: `exchange_price` is to be paid besides the points. */
  pay_type: 0,
  image: '',
  name: '',
}
export type PromotionFields = typeof noPromotionFields

/** The promotion that a goods item is asked for in. */
type PromotionId = Partial<
  Pick<
    PromotionFields,
    'id' | 'pintuan_id' | 'groupbuy_id' | 'bargain_id' | 'seckill_id' | 'topic_id' | 'exchange_id'
  >
>

const sku = { ...noGoodsRecord, ...noPromotionFields }

/**
 * Another specification of the goods item on the screen. Flash sales and topics answer with it in `goods_sku_detail`.
 * With `type` "again" the shop asks to load `sku_id` instead.
 */
export const promotionInfo = (path: string) =>
  endpoint(path, {
    fields: typed<PromotionId & { sku_id: number }>(),
    data: partOf({ ...sku, goods_sku_detail: partOf(sku) }),
  })
