import { asSent } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'
import { noGoods, noSpecifications } from '../goods/contract.ts'
import { noOrderPage, type OrderListFields } from '../orders/contract.ts'

/** The filter for the orders of a salesman's customers. Days are as in 2026-03-01. An empty field filters nothing. */
export const anyCustomerOrder = {
  start_time: '',
  end_time: '',
  /** The customer's id or code in the ERP system. */
  erpUidCode: '',
  /** The customer's name or phone number. */
  nicknameMobile: '',
  order_no: '',
}
export const agentOrderList = endpoint('/api/FenxiaoAgent/getAgentOrderList', {
  strict: true,
  needs: true,
  fields: typed<OrderListFields & typeof anyCustomerOrder>(),
  data: noOrderPage,
  unsure: ['out_trade_no', 'pay_status', 'pay_type', 'settle_type', 'settle_type_id', 'settle_type_name'],
})

/** A customer whom a salesman can order for. */
export type AgentCustomer = typeof noAgentCustomer
const noAgentCustomer = {
  member_id: 0,
  nickname: '',
  erp_uid: '',
  username: '',
  mobile: '',
  full_address: '',
}
export const agentCustomers = endpoint('/staff/api/salesmanAgent/memberList', {
  fields: typed<{ search: string } & PageFields>(),
  data: pageOf(noAgentCustomer),
})

/** A goods item that is ordered for a customer. */
export type VarietyRow = typeof noVariety
const noVariety = {
  ...noGoods,
  ...noSpecifications,
  goods_qty: asSent,
  /** 0: sold by itself. */
  is_commodity: asSent,
  /** 1: the customer may buy it. */
  is_sale_control: 0,
  is_in_business_scope: 1,
  /** 1: nothing to deliver. */
  is_virtual: 0,
}
export const agentGoods = endpoint('/api/FenxiaoAgent/goodsListSc', {
  fields: typed<
    PageFields & {
      keyword: string
      category_id: string
      min_price: string
      max_price: string
      is_free_shipping: number
      order: string
      sort: string
      coupon: string
      goods_id_arr: string
    }
  >(),
  data: pageOf(noVariety),
  unsure: ['sku_name'],
})

/** When, in seconds, and where the user has signed in. The list comes whole, not in pages. */
export const signRecord = endpoint('/api/FenxiaoAgent/getSignRecord', {
  strict: true,
  needs: true,
  data: { list: [{ sign_time: 0, address: '' }] },
})
