import { asSent, optional } from '../../platform/json.ts'
import { endpoint, typed, type PageFields } from '../../services/endpoint.ts'
import { staffPageOf, type SalesmanField } from './contract.ts'

/** A period up to now, by the shop's number for it. */
interface PeriodField {
  timeType: number
}

/** What a salesman's customers have done in a period. */
export type Activity = typeof noActivity
const noActivity = {
  customer_num: asSent,
  sales_num: asSent,
  customer_visit_num: asSent,
  online_customer_num: asSent,
  appointment_num: asSent,
  order_num: asSent,
  two_customer_visit_num: asSent,
}
export const myData = endpoint('/staff/api/Salesman/myData', {
  strict: true,
  needs: true,
  fields: typed<PeriodField & SalesmanField>(),
  data: optional(noActivity),
})

const noOnlineCustomer = { headimg: '', nickname: '', username: '' }
export const onlineCustomerList = endpoint('/staff/api/Salesman/onlineCustomerList', {
  data: [noOnlineCustomer],
})

/** Months as in 2024-03, or empty. */
export interface ActivityFields extends PeriodField, SalesmanField {
  startTime: string
  endTime: string
  keyword: string
}

const noCustomerOrders = { headImg: '', username: '', nickname: '', order_num: asSent, order_money: asSent }
export const customerOrderNum = endpoint('/staff/api/Salesman/customerOrderNum', {
  fields: typed<ActivityFields & PageFields>(),
  data: staffPageOf(noCustomerOrders),
})

const noCustomerVisit = { headImg: '', username: '', nickname: '', last_order_time: '', login_time: '' }
export const customerVisitNum = endpoint('/staff/api/Salesman/customerVisitNum', {
  /** 1 for the last orders, 2 for the last visits. */
  fields: typed<{ type: 1 | 2 } & ActivityFields & PageFields>(),
  data: staffPageOf(noCustomerVisit),
})
