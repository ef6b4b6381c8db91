import { endpoint, pageOf } from '../../../services/endpoint.ts'
import { goodsFields, noPromotionGoods } from '../contract.ts'

/** A deposit now, the rest later. */
export type PresaleGoods = typeof noPresaleGoods
export const noPresaleGoods = { ...noPromotionGoods, presale_id: 0, member_price: '' }
export const presalePage = endpoint('/presale/api/goods/page', {
  fields: goodsFields,
  data: pageOf(noPresaleGoods),
})
