/*
 * Describes the list of wholesale goods, whose rows add the smallest quantity and the number sold
 * to the usual goods fields.
 */
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { noGoods } from '../../goods/contract.ts'

/** Prices that fall with the quantity. */
export type WholesaleGoods = typeof noWholesaleGoods
const noWholesaleGoods = { ...noGoods, min_num: 0, sale_num: 0 }
export const wholesalePage = endpoint('/wholesale/api/goods/page', {
  strict: true,
  fields: typed<PageFields & { site_id: number | string }>(),
  data: pageOf(noWholesaleGoods),
})
