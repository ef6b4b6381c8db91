import { endpoint, typed } from '../../services/endpoint.ts'

/** Goods that a customer has asked for in vain. */
export interface StockoutFields {
  goods_name: string
  specs: string
  manufactor: string
  stockout_num: string
  reason: string
}
export const stockoutLog = endpoint('/staff/api/salesman/stockoutLog', {
  strict: true,
  fields: typed<{ member_id: number | string; salesman_id: number | '' } & StockoutFields>(),
})
