import type { CustomerFilter } from '../../src/features/staff/peopleContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { timeStampTurnTime } from '../../src/services/time.ts'
import type { Member } from '../account/members.ts'
import { customerTypes } from '../account/seed.ts'
import { standingOf } from '../member/levels/levels.ts'
import type { Order } from '../orders/order.ts'
import type { ShopState } from '../state.ts'
import { daysBetween, isIn, isSold, moneyOf, orderTime, salesOf } from './sales.ts'

/** A customer, and the sales to that customer, the newest first. */
interface Client {
  customer: Member
  sales: Order[]
}

const day = 86_400
/** A customer who hasn't ordered for this long leaves the salesman, who gets a warning before that. */
const patience = 100 * day
const notice = 7 * day

const endOfBond = (latest?: Order) => (latest ? orderTime(latest) + patience : Infinity)

/** Customers who have stopped ordering leave their salesmen. The salesmen keep what they have earned until then. */
export function releaseCustomers({ orders, members }: ShopState) {
  const latest = new Map(orders.all.filter(isSold).map((order) => [order.buyer, order]))
  for (const customer of members) {
    const { parent_id } = customer
    const until = endOfBond(latest.get(customer))
    if (!parent_id || until > Date.now() / 1000) continue
    customer.former = { parent_id, until }
    customer.parent_id = undefined
  }
}

/** The customers whom a member of staff may see. */
export function clientsOf(shop: ShopState, staff: Member): Client[] {
  const sales = salesOf(shop, staff)
  return shop.staff.visibleTo(staff).customers.map((customer) => ({
    customer,
    sales: sales.filter(({ buyer }) => buyer === customer),
  }))
}

/** The warning for a salesman who is about to lose a customer. */
export function warningOf({ sales: [latest] }: Client) {
  const end = endOfBond(latest)
  return end - Date.now() / 1000 < notice
    ? { unbind_warning: '客户长时间未下单，即将自动解绑', unbind_time: timeStampTurnTime(end) }
    : undefined
}

const addressOf = ({ addresses }: ShopState, { member_id }: Member) => addresses.defaultOf(member_id, 1)

export function customerRecord(shop: ShopState, { customer, sales }: Client) {
  const { member_id, nickname, username, member_label_name, mobile, reg_time } = customer
  return {
    member_id,
    nickname,
    username,
    member_label_name,
    mobile,
    full_address: addressOf(shop, customer)?.full_address ?? customer.full_address,
    member_level_name: standingOf(shop, customer).member_level_name,
    reg_time: timeStampTurnTime(reg_time),
    total_order_count: sales.length,
    total_order_money: formatCents(moneyOf(sales)),
    last_order_time: sales[0] && timeStampTurnTime(orderTime(sales[0])),
    salesman_name: shop.members.find((other) => other.member_id === customer.parent_id)?.nickname,
  }
}

/** Whether a word is part of the name, the account or the phone number. */
export const isCalled =
  (keyword = '') =>
  ({ username, nickname, mobile }: Member) =>
    [username, nickname, mobile].some((name) => name.includes(keyword.trim()))

/** An empty limit leaves the range open. */
export const isBetween = (value: number, min = '', max = '') =>
  value >= Number(min) && (!max || value <= Number(max))

/** Whether a customer matches the filters of a list. */
export function fitsFilter(shop: ShopState, fields: Partial<Record<keyof CustomerFilter, string>>) {
  const type = customerTypes.find(({ label_id }) => String(label_id) === fields.member_label)
  const isInDays = isIn(daysBetween(fields.reg_start_date, fields.reg_end_date))
  return ({ customer, sales }: Client) => {
    const address = addressOf(shop, customer)
    const salesman = shop.members.find(({ member_id }) => member_id === customer.parent_id)
    return (
      (!type || customer.member_label_name === type.label_name) &&
      (['province_id', 'city_id', 'district_id'] as const).every(
        (level) => !fields[level] || String(address?.[level]) === fields[level],
      ) &&
      (!fields.salesman_name || salesman?.nickname.includes(fields.salesman_name.trim())) &&
      isInDays(customer.reg_time) &&
      isBetween(sales.length, fields.min_order_count, fields.max_order_count) &&
      isBetween(moneyOf(sales) / 100, fields.min_order_money, fields.max_order_money)
    )
  }
}
