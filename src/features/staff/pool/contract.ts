import { anything, asSent, optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import type { SalesmanField } from '../contract.ts'
import { noCustomer } from '../peopleContract.ts'

/** The filter for the customers of the pool. An empty field filters nothing. */
export type PoolFilter = typeof anyPoolCustomer
export const anyPoolCustomer = {
  /** "1" for reserved customers, "2" for the others. */
  appointment_status: '',
  member_label: '',
  province_id: '',
  city_id: '',
  district_id: '',
}

interface PoolFields extends PoolFilter, PageFields {
  search_text: string
}

/** A customer whom every salesman may reserve. */
export type PoolCustomer = typeof noPoolCustomer
const noPoolCustomer = {
  ...noCustomer,
  mobile: '',
  last_login_time: '',
  reg_time: '',
  member_business_scope: '',
  /** "已预约" or "未预约". */
  appointment_status: '',
  /** The salesman who has reserved the customer, and until when. */
  appointmen_salesman_id: 0,
  salesman_name: '',
  expire_time: '',
  /** Empty until the salesman has recorded a visit. */
  visit_time: '',
}
export const getPublicMemberList = endpoint('/staff/api/PublicMember/getPublicMemberList', {
  strict: true,
  needs: true,
  fields: typed<PoolFields>(),
  data: pageOf(noPoolCustomer),
})
/** The customers whom the salesman has reserved and is to visit. */
export const getVisitMemberInfo = endpoint('/staff/api/PublicMember/getVisitMemberInfo', {
  fields: typed<PoolFields>(),
  data: pageOf(noPoolCustomer),
})

/** How often a customer was reserved. */
export type PoolAppointmentCount = typeof noAppointmentCount
const noAppointmentCount = { ...noCustomer, mobile: '', appointment_num: 0 }
export const getMemberAppointmentCount = endpoint('/staff/api/PublicMember/getMemberAppointmentCount', {
  fields: typed<Omit<PoolFields, 'appointment_status'>>(),
  data: pageOf(noAppointmentCount),
})

const reservation = {
  fields: typed<{ member_id: number }>(),
  /** In seconds. */
  data: { expire_time: 0 },
}
export const appointmentMember = endpoint('/staff/api/PublicMember/appointmentMember', reservation)
export const cancelAppointmentMember = endpoint(
  '/staff/api/PublicMember/cancelAppointmentMember',
  reservation,
)

/** The address of a place in WGS-84 degrees. */
export const getAddress = endpoint('/staff/api/PublicMember/getAddress', {
  fields: typed<{ lat: number; lon: number }>(),
  data: '',
})

/** A visit to a customer, as the salesman records it. */
interface VisitFields {
  member_id: string
  /** Whether the customer was phoned, and visited in person: "1" if so. */
  visit_phone: '0' | '1'
  visit_door: '0' | '1'
  /** As in 2024-03-05 09:07:00. */
  visit_time: string
  /** Joined by ",", or empty. */
  lat_lon: string
  address: string
  /** The photos' paths, joined by ",". */
  visit_images: string
}
export const addVisitInfo = endpoint('/staff/api/PublicMember/addVisitInfo', {
  strict: true,
  fields: typed<VisitFields>(),
})

/** What the shop sends about a recorded visit. */
export type Visit = typeof noVisit
const noVisit = { visit_phone_name: '', visit_door_name: '', visit_time: '', visit_images: '' }

/** A reservation of one customer. */
export type AppointmentEntry = typeof noAppointment
const noAppointment = {
  ...noVisit,
  salesman_id: 0,
  salesman_name: '',
  transaction_num: 0,
  region: '',
  appointment_time: '',
  /** Its `address` is absent when no place was recorded. */
  visit_address: { address: asSent },
  cancel_time: '',
}
export const getMemberAppointmentDetail = endpoint('/staff/api/PublicMember/getMemberAppointmentDetail', {
  strict: true,
  needs: true,
  fields: typed<{ member_id: string }>(),
  data: optional({ ...noCustomer, mobile: '', appointment_num: 0, appointment_info: [noAppointment] }),
})

/** A reservation among those of a salesman. */
export type ReservationRow = typeof noReservation
const noReservation = {
  ...noVisit,
  nickname: '',
  username: '',
  order_num: 0,
  appointment_time: '',
  expire_time: '',
  cancel_time: asSent,
  untie_time: asSent,
  salesman_id: 0,
  salesman_name: '',
  /** Set when a visit was recorded. */
  visit_address: anything,
  address: '',
}
export const memberAppointmentList = endpoint('/staff/api/PublicMember/memberAppointmentList', {
  anyCode: true,
  /** Days as in 2024-03-05, or empty. */
  fields: typed<{ start_time: string; end_time: string } & SalesmanField & PageFields>(),
  data: optional([noReservation]),
})
