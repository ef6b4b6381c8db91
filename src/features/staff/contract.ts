import { asSent, optional } from '../../platform/json.ts'
import { endpoint, typed } from '../../services/endpoint.ts'

/** The sales of a member of staff and the team below. Totals are for the months that were asked for, or for all time. */
const noSales = {
  today_order_money: asSent,
  today_order_count: asSent,
  month_order_count: asSent,
  total_order_money: asSent,
  total_order_count: asSent,
  member_count: 0,
}

/** A member of staff: a salesman, a manager or the national agent. */
export type SalesmanInfo = typeof noSalesman
export const noSalesman = {
  salesman_id: 0,
  salesman_name: '',
  headimg: '',
  parent_salesman_name: '',
  region_name: '',
  /** 3 serves customers, 1 and 2 lead a team. */
  level: 0,
  /** 0 a salesman or manager, 1 the national agent. */
  account_type: -1,
  total_commission: 0,
  account_withdraw: 0,
  account_withdraw_apply: 0,
  account_reward: 0,
  can_withdraw: 0,
  ...noSales,
}

/** Months as in 2024年03月; both or none. */
interface MonthFields {
  startTime?: string
  endTime?: string
}

/** The member of staff who is logged in. */
export const salesmanInfo = endpoint('/staff/api/Salesman/info', {
  needs: true,
  mayGet: true,
  fields: typed<MonthFields>(),
  data: optional(noSalesman),
})

/** The whole sales force, for the national agent. */
export type AgencyInfo = typeof noAgency
const noAgency = { salesman_count: 0, ...noSales }
export const nationalAgencyInfo = endpoint('/staff/api/Salesman/getNationalAgencyInfo', {
  strict: true,
  needs: true,
  fields: typed<MonthFields>(),
  data: optional(noAgency),
})

/** Where lists of the workbench have their rows. */
export const staffPageOf = <Row extends object>(row: Row) => ({ data: [row] })

/** The field by which a manager asks for the work of a salesman in the team. */
export interface SalesmanField {
  salesman_id?: number | string
}
