/*
 * Answers the staff requests about people: the team and customers of a salesman, the agency's
 * salesmen and customers, and the regions they belong to. The handlers find out who is asking
 * through the access functions, narrow the people visible to that person by the request fields,
 * and reply with records, mostly by the page. `salesmanRecord` holds what both lists of salesmen
 * share, and `customerRecord` does the same for customers.
 */
import {
  getMemberCountList,
  getOrderCustomer,
  getRegionList,
  getSalesmanRegion,
  memberLabel,
  myTeamList,
  salesmanList,
} from '../../src/features/staff/peopleContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { dateText } from '../../src/services/time.ts'
import type { Member } from '../account/members.ts'
import { customerTypes } from '../account/seed.ts'
import { ok, on, pageOf } from '../protocol.ts'
import type { ShopState } from '../state.ts'
import { agent, salesmanInTeam, staffMember } from './access.ts'
import { clientsOf, customerRecord, fitsFilter, isBetween, isCalled, warningOf } from './customers.ts'
import { levelNames } from './positions.ts'
import { isRegionIn, regionRecord, regionsBelow } from './regionSales.ts'
import { moneyOf, monthsBetween, salesOf, staffPageOf } from './sales.ts'
import { salesmanIdOf } from './staff.ts'

/**
 * The region and the superior can be missing, and their names are then undefined.
 */
function salesmanRecord({ staff }: ShopState, salesman: Member) {
  const { level, region } = staff.positionOf(salesman)
  return {
    level,
    salesman_name: salesman.nickname,
    headimg: salesman.headimg,
    salesman_mobile: salesman.mobile,
    salesman_account: salesman.username,
    region_name: region?.name,
    parent_salesman_name: staff.superiorOf(salesman)?.nickname,
    next_salesman_count: staff.teamOf(salesman).length,
    member_count: staff.visibleTo(salesman).customers.length,
  }
}

export const peopleRoutes = [
  on(myTeamList, (call) => {
    const { shop, fields } = call
    const staff = salesmanInTeam(call, fields.member_id)
    const isWanted = isCalled(fields.keyword)
    // Type 2 lists the salesmen of the team. Any other value, or none, falls through to the
    // customers below.
    if (fields.type === '2') {
      // The month as in 2026-03, so `order_money` covers the current month only, whereas
      // `salesmanList` adds up sales without a time limit.
      const month = monthsBetween(dateText(new Date()).slice(0, 7))
      return ok(
        staffPageOf(shop.staff.teamOf(staff).filter(isWanted), fields, (salesman) => ({
          ...salesmanRecord(shop, salesman),
          member_id: salesman.member_id,
          salesman_id: salesmanIdOf(salesman),
          order_money: formatCents(moneyOf(salesOf(shop, salesman, month))),
        })),
      )
    }
    // Without `tab_state` all customers stay; '1' keeps those with sales and any other value those
    // without. The `>` binds tighter than `===`, so two booleans are compared. The latest to
    // register come first.
    const clients = clientsOf(shop, staff)
      .filter(({ customer }) => isWanted(customer))
      .filter(({ sales }) => !fields.tab_state || (fields.tab_state === '1') === sales.length > 0)
      .filter(fitsFilter(shop, fields))
      .sort((one, other) => other.customer.reg_time - one.customer.reg_time)
    return ok(
      staffPageOf(clients, fields, (client) => ({ ...customerRecord(shop, client), ...warningOf(client) })),
    )
  }),

  on(salesmanList, (call) => {
    const { shop, fields } = call
    // The first filled field wins: with a `second_id` of 12 and a `first_id` of 5 but no
    // `region_id`, the region is 12. If all are empty the result is 0 or NaN, and both switch the
    // region filter off.
    const region = Number(fields.region_id || fields.second_id || fields.first_id)
    // Name, level and region are checked first, so that sales are gathered only for the salesmen
    // who remain. The money limits are in yuan, hence the division of the cents by 100.
    const found = shop.staff
      .visibleTo(agent(call))
      .salesmen.filter((salesman) => {
        const position = shop.staff.positionOf(salesman)
        return (
          salesman.nickname.includes(fields.salesman_name?.trim() ?? '') &&
          (!fields.level || position.level === Number(fields.level)) &&
          (!region || isRegionIn(position.region, region))
        )
      })
      .map((salesman) => ({ salesman, sales: salesOf(shop, salesman) }))
      .filter(
        ({ sales }) =>
          isBetween(sales.length, fields.min_order_count, fields.max_order_count) &&
          isBetween(moneyOf(sales) / 100, fields.min_order_money, fields.max_order_money),
      )
    return ok(
      staffPageOf(found, fields, ({ salesman, sales }) => ({
        ...salesmanRecord(shop, salesman),
        level_name: levelNames[shop.staff.positionOf(salesman).level],
        total_order_count: sales.length,
        total_order_money: formatCents(moneyOf(sales)),
      })),
    )
  }),

  on(getMemberCountList, (call) => {
    const { shop, fields } = call
    const isWanted = isCalled(fields.keyword)
    const clients = clientsOf(shop, agent(call))
      .filter(({ customer }) => isWanted(customer))
      .filter(fitsFilter(shop, fields))
    return ok(staffPageOf(clients, fields, (client) => customerRecord(shop, client)))
  }),

  on(getOrderCustomer, (call) => {
    const { shop, fields } = call
    const isWanted = isCalled(fields.keyword)
    // Customers without any sales are left out, as a length of 0 counts as false.
    const clients = clientsOf(shop, staffMember(call)).filter(
      ({ customer, sales }) => sales.length && isWanted(customer),
    )
    // The reply is the bare list of one page, with `total` beside it counting the matches on all
    // pages.
    return ok(
      pageOf(clients, fields).list.map((client) => customerRecord(shop, client)),
      { total: clients.length },
    )
  }),

  on(memberLabel, (call) => {
    // The result isn't needed, as the customer types are the same for all callers.
    staffMember(call)
    return ok(customerTypes)
  }),

  on(getSalesmanRegion, (call) => {
    agent(call)
    // The default applies only if no level is sent. Regions below `pid` on other levels are
    // dropped.
    const { pid, level = 1 } = call.fields
    return ok(regionsBelow(pid).filter((region) => region.level === Number(level)))
  }),

  on(getRegionList, (call) => {
    const viewer = agent(call)
    return ok(regionsBelow(call.fields.region_id).map((region) => regionRecord(call.shop, viewer, region)))
  }),
]
