import { optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed } from '../../../services/endpoint.ts'
import { orderEndpoints } from '../../checkout/contract.ts'
import { goodsFields, noPromotionGoods } from '../contract.ts'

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
