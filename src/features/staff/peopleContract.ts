import { asSent, optional } from '../../platform/json.ts'
import { endpoint, typed, type NoFields, type PageFields } from '../../services/endpoint.ts'
import { noCustomerType } from '../account/contract.ts'

/** A page of people, with the total number in the list. */
const peopleOf = <Row extends object>(row: Row) => optional({ total: 0, data: [row] })

/** A salesman in a team. */
export type TeamSalesmanRow = typeof noTeamSalesman
const noTeamSalesman = {
  member_id: 0,
  salesman_id: 0,
  /** 3 serves customers, 1 and 2 lead a team. */
  level: 0,
  salesman_name: '',
  headimg: '',
  salesman_mobile: '',
  salesman_account: '',
  region_name: '',
  parent_salesman_name: '',
  next_salesman_count: 0,
  member_count: 0,
  /** In the current month. */
  order_money: '0.00',
}

/** What every list has about a customer. */
export const noCustomer = {
  member_id: 0,
  nickname: '',
  full_address: '',
  username: '',
  member_label_name: '',
}
const noCustomerSales = { reg_time: '', total_order_count: 0, total_order_money: '0.00' }

/** A salesman's customer. */
export type TeamCustomerRow = typeof noTeamCustomer
const noTeamCustomer = {
  ...noCustomer,
  ...noCustomerSales,
  mobile: '',
  member_level_name: '',
  last_order_time: '',
  /** Set while the customer is about to lose the salesman. That happens at `unbind_time`, as in 2024-03-05 09:07:02. */
  unbind_warning: '',
  unbind_time: '',
}

/** The filter for customers. Days are as in 2024-03-05. An empty field filters nothing. */
export type CustomerFilter = typeof anyCustomer
export const anyCustomer = {
  member_label: '',
  province_id: '',
  city_id: '',
  district_id: '',
  salesman_name: '',
  reg_start_date: '',
  reg_end_date: '',
  min_order_count: '',
  max_order_count: '',
  min_order_money: '',
  max_order_money: '',
}

interface TeamFields extends Partial<CustomerFilter>, PageFields {
  /** 1 for customers, 2 for the salesmen in a team. */
  type?: 1 | 2
  keyword?: string
  sort?: 'reg_time'
  order?: 'desc'
  /** The member of staff whose people are listed; the user by default. */
  member_id?: string
  /** Customers who have ordered ("1") or not ("2"). */
  tab_state?: '1' | '2'
}

/** The salesmen or customers of a member of staff. */
export const myTeamList = endpoint('/staff/api/salesman/myTeamList', {
  mayGet: true,
  fields: typed<TeamFields>(),
  data: peopleOf({ ...noTeamSalesman, ...noTeamCustomer }),
})

/** A salesman in the national agent's list of all salesmen. */
export type AgentSalesmanRow = typeof noAgentSalesman
const noAgentSalesman = {
  headimg: '',
  salesman_name: '',
  salesman_mobile: '',
  salesman_account: '',
  level: 0,
  level_name: '',
  region_name: '',
  parent_salesman_name: '',
  next_salesman_count: 0,
  member_count: 0,
  total_order_count: 0,
  total_order_money: '0.00',
}

/** The filter for salesmen. An empty field filters nothing. */
export type SalesmanFilter = typeof anySalesman
export const anySalesman = {
  level: '',
  /** The sales region, from the first level to the third. */
  first_id: '',
  second_id: '',
  region_id: '',
  min_order_money: '',
  max_order_money: '',
  min_order_count: '',
  max_order_count: '',
}
export const salesmanList = endpoint('/staff/api/Salesman/salesmanList', {
  fields: typed<SalesmanFilter & { salesman_name: string } & PageFields>(),
  data: peopleOf(noAgentSalesman),
})

/** A customer in the national agent's list of all customers. */
export type AgentCustomerRow = typeof noAgentCustomer
const noAgentCustomer = {
  ...noCustomer,
  ...noCustomerSales,
  mobile: '',
  /** Empty without a salesman. */
  salesman_name: '',
}
export const getMemberCountList = endpoint('/staff/api/Salesman/getMemberCountList', {
  fields: typed<CustomerFilter & { keyword: string } & PageFields>(),
  data: peopleOf(noAgentCustomer),
})

/** The types of customers. */
export const memberLabel = endpoint('/staff/api/Salesman/memberLabel', {
  needs: true,
  fields: typed<NoFields>(),
  data: optional([noCustomerType]),
})

/** The sales regions of the first level, or of the given level below `pid`. */
export const getSalesmanRegion = endpoint('/staff/api/Salesman/getSalesmanRegion', {
  needs: true,
  mayGet: true,
  fields: typed<{ pid?: number | string; level?: number }>(),
  data: optional([{ region_id: 0, name: '' }]),
})

/** A sales region with what is sold in it. */
export type RegionSalesNode = typeof noRegion
const noRegion = {
  region_id: 0,
  level: 0,
  name: '',
  total_money: asSent,
  salesman_count: 0,
  member_count: 0,
}
export const getRegionList = endpoint('/staff/api/salesman/getRegionList', {
  strict: true,
  needs: true,
  /** Both empty for the first level. */
  fields: typed<{ level: number | ''; region_id: number | '' }>(),
  data: optional([noRegion]),
})

/** A customer to choose from. */
export type PickedCustomer = typeof noPickedCustomer
const noPickedCustomer = { ...noCustomer, mobile: '', member_level_name: '' }

/** The customers who have ordered. */
export const getOrderCustomer = endpoint('/api/goodssku/getOrderCustomer', {
  fields: typed<{ keyword: string } & PageFields>(),
  data: [noPickedCustomer],
  extra: { total: 0 },
})
