import { asSent, optional } from '../../platform/json.ts'
import { endpoint, typed, type PageFields } from '../../services/endpoint.ts'
import type { SalesmanField } from './contract.ts'

/** The state of an order's commission: 0 any, 1 to be settled, 2 settled, 3 none because the order was refunded. */
export type Settlement = 0 | 1 | 2 | 3

/** The salesmen who earn with a line of an order, from the top of the team down. */
const noEarners = {
  one_salesman_name: '',
  one_commission: '',
  two_salesman_name: '',
  two_commission: '',
  three_salesman_name: '',
  three_commission: '',
}

const noLine = {
  order_goods_id: 0,
  goods_name: '',
  promotion_label: '',
  num: 0,
  real_goods_money: '',
  ...noEarners,
}
const noAttributes = { attr_factory: '', attr_specs: '' }

const noOrder = {
  order_no: '',
  order_status_name: '',
  mobile: '',
  pay_money: '',
  delivery_money: '',
  total_pay_money: '',
}

/** An order as salesmen and their managers see it. */
export type SalesmanOrderRow = typeof noSalesmanOrder
const noSalesmanOrder = {
  ...noOrder,
  nickname: '',
  three_salesman_name: '',
  /** The level of the user. The lowest level, 3, sees least. */
  login_level: 3,
  one_commission: '',
  two_commission: '',
  three_commission: '',
  created_at: '',
  salesmanOrder: [{ ...noLine, goods_image: '', attr: noAttributes, status_name: '' }],
}

/** An order as the national agent sees it. */
export type AgencyOrderRow = typeof noAgencyOrder
const noAgencyOrder = {
  ...noOrder,
  name: '',
  /** Absent when nobody serves the customer. */
  salesman_name: asSent,
  total_one_commission: 0,
  total_two_commission: 0,
  total_three_commission: 0,
  create_time: '',
  orderGoods: [{ ...noLine, sku_image: '', goods_attr: optional(noAttributes), delivery_status_name: '' }],
}

/** What all orders of a list have brought. */
export type SaleFigures = typeof noFigures
const noFigures = { total_count: asSent, sum_money: asSent }

const ordersOf = <Row extends object>(row: Row) => optional({ ...noFigures, data: [row] })

/** The number of orders for each settlement. */
const counts = optional([asSent])

/** Days as in 2024-03-05, or empty. */
interface DayFields {
  create_time: string
  end_time: string
}

/** When a customer from the pool was reserved, and when that ended. */
export type ReservationTimes = typeof noTimes
export const noTimes = { appointment_time: '', cancel_time: '', untie_time: '' }

interface SalesmanFields extends DayFields, ReservationTimes, SalesmanField {
  salesman: string
  /** The customer's name or phone number. */
  customername: string
  status: Settlement
}

export const salesmanOrderCount = endpoint('/staff/api/SalesmanOrder/getsalesmanOrderCount', {
  strict: true,
  needs: true,
  fields: typed<SalesmanFields>(),
  data: counts,
})
export const salesmanOrderPage = endpoint('/staff/api/SalesmanOrder/page', {
  fields: typed<SalesmanFields & { order_status: string; order_no: string } & PageFields>(),
  data: ordersOf(noSalesmanOrder),
})

interface AgencyFields extends DayFields {
  salesman_name: string
  /** The customer's name or phone number. */
  keyword: string
  goods_id: string
  order_no: string
}

export const agencyOrderCount = endpoint('/staff/api/SalesmanOrder/getOrderCount', {
  strict: true,
  needs: true,
  fields: typed<AgencyFields>(),
  data: counts,
})
export const agencyOrderPage = endpoint('/staff/api/SalesmanOrder/getNationalAgencyPage', {
  fields: typed<AgencyFields & { status: Settlement } & PageFields>(),
  data: ordersOf(noAgencyOrder),
})
