/** An account: a customer or one of the shop's own staff. */
export interface Member {
  member_id: number
  username: string
  /** Salt and hash; empty if the member logs in without a password. */
  password: string
  /** Salt and hash of the password for payments from the balance. */
  pay_password?: string
  nickname: string
  realname: string
  /** Empty while none is bound. */
  mobile: string
  role: 'customer' | 'salesman' | 'agent'
  /** The time of the registration, in seconds. */
  reg_time: number
  /** The customer's salesman. */
  parent_id?: number
  /** The salesman whom the customer left after not ordering for a long time, and when, in seconds. */
  former?: { parent_id: number; until: number }
  /** The member who invited this one. */
  source_member?: number
  /** The customer's type of business, and the delivery address. */
  member_label_name?: string
  full_address?: string
  address?: string
  headimg?: string
  /** 0 unknown, 1 male, 2 female. */
  sex?: number
  /** In seconds. */
  birthday?: number
  /** The user name was given by the shop. The member can change it once. */
  is_edit_username?: 1
  /** Members of the same group can switch to each other's accounts. */
  group?: number
}
