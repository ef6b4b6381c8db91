import { optional } from '../../platform/json.ts'
import { endpoint, typed } from '../../services/endpoint.ts'

/** The customer that a salesman orders for. */
export type BoundCustomer = typeof noBoundCustomer
export const noBoundCustomer = {
  username: '',
  nickname: '',
  balance_money: '',
  employeename: '',
  member_label: 0,
  member_label_name: '',
}

/** Without data when the salesman isn't bound to a customer. */
export const boundCustomer = endpoint('/staff/api/salesmanAgent/getAgent', {
  strict: true,
  data: optional({ cusMember: optional(noBoundCustomer) }),
})
/** Sets the customer for whom the salesman orders from now on; 0 for nobody. */
export const changeMember = endpoint('/staff/api/salesmanAgent/changeMember', {
  strict: true,
  fields: typed<{ member_id: number }>(),
})
