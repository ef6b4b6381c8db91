/** An account: a customer or one of the shop's own staff. */
export interface Member {
  member_id: number
  username: string
  /** Salt and hash. */
  password: string
  nickname: string
  realname: string
  mobile: string
  role: 'customer' | 'salesman' | 'agent'
  /** The customer's salesman. */
  parent_id?: number
  /** The member who invited this one. */
  source_member?: number
  /** The customer's type of business, and the delivery address. */
  member_label_name?: string
  full_address?: string
  address?: string
}
