import { optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed } from '../../../services/endpoint.ts'
import { orderEndpoints } from '../../checkout/contract.ts'
import { noGoodsRecord } from '../../goods/detailContract.ts'
import { detailOf, goodsFields, noPromotionGoods } from '../contract.ts'

/** A deposit now, the rest later. */
export type PresaleGoods = typeof noPresaleGoods
export const noPresaleGoods = {
  ...noPromotionGoods,
  presale_id: 0,
  member_price: '',
  presale_deposit: '',
  /** What the deposit counts for. */
  presale_price: '',
}
export const presalePage = endpoint('/presale/api/goods/page', {
  fields: goodsFields,
  data: pageOf(noPresaleGoods),
})

/** Pays the deposit, of which `pay_money` and the balance tell. */
export const presaleOrder = orderEndpoints('/presale/api/ordercreate', {
  isDeposit: true,
  seed: typed<{ presale_id: number; sku_id: number; num: number }>(),
  terms: {
    /** On: the deposit isn't paid back, to which the customer has to agree. */
    promotion_presale_info: { is_deposit_back: false },
    /** The deposit for one piece, and what the customer agrees to. */
    presale_info: optional({ presale_deposit: '0', deposit_agreement: '' }),
    /** The deposit for all pieces, and what it counts for in the price. */
    presale_deposit_money: '0',
    presale_money: '0',
  },
})

export type PresaleDetail = typeof noPresaleDetail
const noPresaleDetail = {
  ...noGoodsRecord,
  /** The most units for a customer; 0 for any. */
  presale_num: 0,
  presale_stock: 0,
  presale_deposit: '',
  /** What the deposit counts for. */
  presale_price: '',
  /** When the rest is to be paid, in seconds. */
  pay_start_time: 0,
  pay_end_time: 0,
  /** 0: the goods are sent at the time `deliver_time`, otherwise so many days after the payment of the rest. */
  deliver_type: 0,
  deliver_time: 0,
  /** How many the customer may still book. */
  buying_num: 0,
}
export const presaleDetail = detailOf(
  '/presale/api/goods/detail',
  noPresaleDetail,
  typed<{ id: number | string; sku_id: number | string }>(),
)
