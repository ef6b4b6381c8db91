/*
 * Serves salesmen who look after customers: their orders, their customer list, the customer they
 * are acting for, the goods on offer and their sign-ins. Which customers count is decided by what
 * the staff state lets the person see, and filters only narrow that. The choice of customer is
 * stored in the shared bindings, so it outlasts the request.
 */
import { changeMember } from '../../src/features/served/contract.ts'
import {
  agentGoods,
  agentOrderList,
  agentCustomers,
  signRecord,
} from '../../src/features/staff/agentContract.ts'
import { erpUidOf, isKnownBy } from '../account/erp.ts'
import type { Member } from '../account/members.ts'
import { mainSku } from '../catalogue/catalogue.ts'
import { tiedTo } from '../catalogue/offers/tieIns.ts'
import { find, goodsFor } from '../goods/find.ts'
import { recordOf } from '../goods/records.ts'
import { specificationsOf } from '../goods/specifications.ts'
import { viewerOf } from '../goods/viewer.ts'
import { orderListing } from '../orders/listing.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'
import { staffMember } from './access.ts'
import { isCalled } from './customers.ts'

/**
 * Gives an empty string when there is no default address or its full_address is empty; callers use
 * this to leave out missing places.
 */
const addressOf = ({ addresses }: ShopState, { member_id }: Member) => {
  const { full_address, address } = addresses.defaultOf(member_id, 1) ?? {}
  return full_address ? `${full_address} ${address}` : ''
}

/** For salesmen who order for their customers. */
export const agentRoutes = [
  on(agentOrderList, (call) => {
    const { shop, fields } = call
    const { order_no = '', nicknameMobile, erpUidCode = '' } = fields
    const isWanted = isCalled(nicknameMobile)
    // Both filters have to match. An empty code or order number lets everything through, because
    // every string includes the empty one.
    const customers = shop.staff
      .visibleTo(staffMember(call))
      .customers.filter((customer) => isWanted(customer) && erpUidOf(customer).includes(erpUidCode.trim()))
    const orders = shop.orders.all.filter(
      (order) => customers.includes(order.buyer) && order.order_no.includes(order_no.trim()),
    )
    return ok(orderListing(call, orders))
  }),

  on(agentCustomers, (call) => {
    const { shop, fields, salesman } = call
    const found = shop.staff.visibleTo(salesman()).customers.filter(isKnownBy(fields.search))
    // The page's own list is replaced by the shorter records below, and its remaining fields are
    // passed on as they are.
    const { list, ...counts } = pageOf(found, fields)
    return ok({
      ...counts,
      list: list.map((customer) => ({
        member_id: customer.member_id,
        nickname: customer.nickname,
        erp_uid: erpUidOf(customer),
        username: customer.username,
        mobile: customer.mobile,
        full_address: addressOf(shop, customer),
      })),
    })
  }),

  on(changeMember, ({ shop, fields, salesman }) => {
    const { member_id } = salesman()
    // A missing, empty, zero or non-numeric id becomes 0 or NaN, and both end the binding.
    const id = Number(fields.member_id)
    if (!id) shop.staff.bindings.delete(member_id)
    else if (shop.staff.visibleTo(salesman()).customers.some((customer) => customer.member_id === id)) {
      // Keyed by the salesman, so choosing another customer replaces the earlier choice. Only a
      // customer visible to this salesman gets this far.
      shop.staff.bindings.set(member_id, id)
    } else throw new Refusal('该客户不属于您')
    return ok()
  }),

  on(agentGoods, (call) => {
    // The coupon decides which goods are searched at all, so it is taken out of the fields that
    // find uses as filters.
    const { coupon, ...fields } = call.fields
    const viewer = viewerOf(call)
    const { list, ...counts } = pageOf(find(fields, viewer, goodsFor(coupon)), fields)
    return ok({
      ...counts,
      list: list.map(({ goods, stock }) => {
        // Record and specifications are both taken from the main SKU, and the specifications win
        // where the two share a field name. The quantity is the stock that find returned.
        const record = recordOf(mainSku(goods), viewer)
        return {
          ...record,
          ...specificationsOf(mainSku(goods), viewer.shop),
          goods_qty: stock,
          is_commodity: tiedTo(goods) ? 1 : 0,
          is_sale_control: record.sale_control.is_member_by ? 1 : 0,
        }
      }),
    })
  }),

  on(signRecord, ({ shop, member }) => {
    // Salesmen sign in where their customers are.
    const hosts = [member(), ...shop.staff.visibleTo(member()).customers]
    // Hosts without an address are dropped first, so that the list below never hands out an empty
    // one.
    const places = hosts.map((host) => addressOf(shop, host)).filter(Boolean)
    const days = shop.wallets.entriesOf(member(), ['point']).filter(({ from_type }) => from_type === 'signin')
    // The places are dealt out in turn: with 2 places, 3 sign-ins get the first, the second and
    // the first again. With no places the index is NaN, the address is undefined and JSON leaves
    // it out.
    const list = days.map(({ create_time }, index) => ({
      sign_time: create_time,
      address: places[index % places.length],
    }))
    return ok({ list })
  }),
]
