/*
 * Lets staff browse the customers without a salesman, reserve one for a limited time, record a
 * visit, cancel, and look back at earlier reservations. Customers and reservations are kept in
 * `shop.pool`, which the routes read and change. Reserving goes through `reserver`; visits and
 * cancelling also go through `ownReservation`, so they need a reservation that is still running.
 * The lists start from `poolFor` or from the reservations and share their record functions.
 */
import {
  addVisitInfo,
  appointmentMember,
  cancelAppointmentMember,
  getAddress,
  getMemberAppointmentCount,
  getMemberAppointmentDetail,
  getPublicMemberList,
  getVisitMemberInfo,
  memberAppointmentList,
} from '../../../src/features/staff/pool/contract.ts'
import { timeStampTurnTime } from '../../../src/services/time.ts'
import type { Member } from '../../account/members.ts'
import { ok, on, pageOf, type Call } from '../../protocol.ts'
import { Refusal } from '../../refusal.ts'
import type { ShopState } from '../../state.ts'
import { storesNear } from '../../stores/stores.ts'
import { salesmanFor, staffMember } from '../access.ts'
import { customerRecord, fitsFilter, isCalled } from '../customers.ts'
import { regionPath } from '../regionSales.ts'
import { daysBetween, isIn, salesOf } from '../sales.ts'
import { salesmanIdOf } from '../staff.ts'
import { endOf, type PoolVisit, type Reservation } from './pool.ts'

/**
 * Derived from the parameter of `fitsFilter`, so a change to its fields is checked here too.
 */
type FilterFields = Parameters<typeof fitsFilter>[1] & { search_text?: string }

/** The customers of the pool that match the filters of a list. */
function poolFor({ shop, fields }: { shop: ShopState; fields: FilterFields }): Member[] {
  // The filter expects a customer together with sales. Those in the pool are passed with an empty
  // list.
  const fits = fitsFilter(shop, fields)
  return shop.pool.customers
    .filter(isCalled(fields.search_text))
    .filter((customer) => fits({ customer, sales: [] }))
}

/** A customer of the pool, or one who has left it. */
function poolCustomer({ shop, fields }: Call<{ member_id: number | string }>): Member {
  // A customer who has since got a salesman is missing from `customers` but is still found through
  // an old reservation. Somebody in both lists appears twice, which does no harm as `find` stops
  // at the first.
  const known = [...shop.pool.customers, ...shop.pool.reservations.map(({ customer }) => customer)]
  const customer = known.find(({ member_id }) => member_id === Number(fields.member_id))
  if (!customer) throw new Refusal('该客户不在公海中')
  return customer
}

/** The salesman who is logged in. Only those who serve customers themselves can reserve them. */
function reserver(call: Call): Member {
  const salesman = call.salesman()
  if (call.shop.staff.positionOf(salesman).level !== 3) throw new Refusal('您没有预约权限')
  return salesman
}

/** The reservation that the salesman holds for a customer. */
function ownReservation(call: Call<{ member_id: number | string }>): Reservation {
  // Looks only for a reservation running now. One that has expired or was released is not found,
  // and the request is refused as if there had been none.
  const reservation = call.shop.pool.reservationOf(poolCustomer(call))
  if (reservation?.salesman !== reserver(call)) throw new Refusal('您没有预约该客户')
  return reservation
}

function poolRecord(shop: ShopState, customer: Member) {
  // Undefined once the reservation is over, so the customer is shown as not reserved and without
  // the earlier visit.
  const reservation = shop.pool.reservationOf(customer)
  return {
    ...customerRecord(shop, { customer, sales: [] }),
    last_login_time: timeStampTurnTime(shop.visits.of(customer).at(-1)?.to),
    member_business_scope: shop.qualifications.scopeNames(customer).join('、'),
    appointment_status: reservation ? '已预约' : '未预约',
    appointmen_salesman_id: reservation && salesmanIdOf(reservation.salesman),
    salesman_name: reservation?.salesman.nickname,
    expire_time: timeStampTurnTime(reservation?.expires),
    visit_time: reservation?.visit?.time,
  }
}

/**
 * Both kinds of visit can be set at once. Images are stored as paths and get the origin here, so
 * a.png and b.png become two full addresses joined by a comma.
 */
const visitRecord = (origin: string, visit?: PoolVisit) => ({
  visit_phone_name: visit?.called ? '电话拜访' : '',
  visit_door_name: visit?.wasThere ? '上门拜访' : '',
  visit_time: visit?.time,
  visit_images: visit?.images.map((path) => `${origin}/${path}`).join(','),
})

/** What a customer bought during a reservation, from the salesman who had made it. */
function salesIn(shop: ShopState, reservation: Reservation) {
  // The span ends at the release if there was one, otherwise at the expiry, so purchases after an
  // early release don't count. `salesOf` covers all buyers of the salesman, hence the second
  // filter.
  const { customer, salesman, start } = reservation
  const sales = salesOf(shop, salesman, { from: start, to: endOf(reservation) })
  return sales.filter(({ buyer }) => buyer === customer)
}

export const poolRoutes = [
  on(getPublicMemberList, (call) => {
    staffMember(call)
    const { shop, fields } = call
    const status = fields.appointment_status
    // Without a status all customers stay; '1' keeps the reserved ones and any other value the
    // free ones.
    const found = poolFor(call).filter(
      (customer) => !status || (status === '1') === Boolean(shop.pool.reservationOf(customer)),
    )
    // Records are built after paging, for the customers on this page only. The rest of what
    // `pageOf` returns is passed on unchanged.
    const { list, ...counts } = pageOf(found, fields)
    return ok({ ...counts, list: list.map((customer) => poolRecord(shop, customer)) })
  }),

  /** All of these customers are reserved, so the list ignores `appointment_status`. */
  on(getVisitMemberInfo, (call) => {
    const salesman = reserver(call)
    const { shop, fields } = call
    // Keeps customers whose visit is still to be recorded, so `addVisitInfo` takes a customer off
    // this list.
    const found = poolFor(call).filter((customer) => {
      const reservation = shop.pool.reservationOf(customer)
      return reservation?.salesman === salesman && !reservation.visit
    })
    const { list, ...counts } = pageOf(found, fields)
    return ok({ ...counts, list: list.map((customer) => poolRecord(shop, customer)) })
  }),

  on(getMemberAppointmentCount, (call) => {
    staffMember(call)
    const { shop, fields } = call
    // Counts running, expired and released reservations alike. The most often reserved come first,
    // and equal counts keep their order.
    const found = poolFor(call)
      .map((customer) => ({
        customer,
        appointment_num: shop.pool.reservations.filter((each) => each.customer === customer).length,
      }))
      .sort((one, other) => other.appointment_num - one.appointment_num)
    const { list, ...counts } = pageOf(found, fields)
    return ok({
      ...counts,
      list: list.map(({ customer, appointment_num }) => ({
        ...customerRecord(shop, { customer, sales: [] }),
        appointment_num,
      })),
    })
  }),

  on(appointmentMember, (call) => {
    const { pool } = call.shop
    const salesman = reserver(call)
    const customer = poolCustomer(call)
    // Needed because `poolCustomer` also accepts customers who have left the pool.
    if (!pool.customers.includes(customer)) throw new Refusal('该客户已有业务员')
    const held = pool.reservationOf(customer)
    if (held && held.salesman !== salesman) throw new Refusal('该客户已被其他业务员预约')
    // Asking again for a customer already held returns the same expiry and doesn't extend it. Only
    // without a running reservation is a new one made, for 15 days from now.
    const { expires } = held ?? pool.reserve(customer, salesman)
    return ok({ expire_time: expires }, { message: '预约成功' })
  }),
  on(cancelAppointmentMember, (call) => {
    // `ownReservation` throws before anything is released. From the second of the release the
    // customer is free for others, as a reservation excludes its end.
    call.shop.pool.release(ownReservation(call))
    return ok(null, { message: '取消预约成功' })
  }),

  on(getAddress, (call) => {
    staffMember(call)
    const [latitude, longitude] = [Number(call.fields.lat), Number(call.fields.lon)]
    // Missing or unreadable coordinates become 0 or NaN, so no store is looked up and the request
    // is refused below.
    const [nearest] = latitude && longitude ? storesNear({ latitude, longitude }) : []
    if (!nearest) throw new Refusal('未获取到地址信息')
    return ok(`${nearest.full_address.replaceAll('-', '')}${nearest.address}`, { message: '获取地址成功' })
  }),

  on(addVisitInfo, (call) => {
    const { visit_phone, visit_door, visit_time = '', address = '', visit_images = '' } = call.fields
    // Checked before the fields, so somebody without the reservation gets that refusal whatever
    // else is sent.
    const reservation = ownReservation(call)
    const [called, wasThere] = [visit_phone === '1', visit_door === '1']
    if (!called && !wasThere) throw new Refusal('请选择拜访方式')
    if (!visit_time) throw new Refusal('请选择拜访时间')
    // Paths that aren't among the shop's uploads are dropped without an error.
    const images = visit_images.split(',').filter((path) => call.shop.uploads.has(path))
    // A reservation holds a single visit, so sending another replaces the first.
    reservation.visit = { called, wasThere, time: visit_time, address, images }
    return ok()
  }),

  on(getMemberAppointmentDetail, (call) => {
    const viewer = staffMember(call)
    const { shop, origin } = call
    const customer = poolCustomer(call)
    // Salesmen of level 3 see the phone number only while they hold the reservation, so it is also
    // hidden when nobody does. Agents and salesmen of other levels see it in any case.
    const servesCustomers = viewer.role === 'salesman' && shop.staff.positionOf(viewer).level === 3
    const isHidden = servesCustomers && shop.pool.reservationOf(customer)?.salesman !== viewer
    // The filter makes a copy, so reversing it to show the newest first leaves the pool's own
    // order intact.
    const reservations = shop.pool.reservations.filter((each) => each.customer === customer).reverse()
    const record = customerRecord(shop, { customer, sales: [] })
    return ok({
      ...record,
      mobile: isHidden ? '' : record.mobile,
      appointment_num: reservations.length,
      appointment_info: reservations.map((reservation) => {
        const { salesman, start, released, visit } = reservation
        return {
          ...visitRecord(origin, visit),
          salesman_id: salesmanIdOf(salesman),
          salesman_name: salesman.nickname,
          transaction_num: salesIn(shop, reservation).length,
          region: regionPath(shop.staff.positionOf(salesman).region).join('-'),
          appointment_time: timeStampTurnTime(start),
          visit_address: visit?.address ? { address: visit.address } : undefined,
          cancel_time: timeStampTurnTime(released),
        }
      }),
    })
  }),

  on(memberAppointmentList, (call) => {
    const { shop, fields, origin } = call
    // The days are compared with the start of a reservation, not with its end.
    const isInDays = isIn(daysBetween(fields.start_time, fields.end_time))
    const { salesmen } = shop.staff.visibleTo(salesmanFor(call))
    const found = shop.pool.madeBy(salesmen).filter(({ start }) => isInDays(start))
    return ok(
      pageOf(found, fields).list.map((reservation) => {
        // `untie_time` is filled only if the reservation ran out by itself. One made 20 days ago
        // ended 5 days ago and shows that time; had it been released on the third day, only
        // `cancel_time` would be set.
        const { customer, salesman, start, expires, released, visit } = reservation
        return {
          ...visitRecord(origin, visit),
          nickname: customer.nickname,
          username: customer.username,
          order_num: salesIn(shop, reservation).length,
          appointment_time: timeStampTurnTime(start),
          expire_time: timeStampTurnTime(expires),
          cancel_time: timeStampTurnTime(released),
          untie_time: expires < Date.now() / 1000 && !released ? timeStampTurnTime(expires) : '',
          salesman_id: salesmanIdOf(salesman),
          salesman_name: salesman.nickname,
          visit_address: visit && { address: visit.address },
          address: visit?.address,
        }
      }),
    )
  }),
]
