import type { Member } from '../../account/members.ts'

/** What a salesman has recorded about a visit to a customer. */
export interface PoolVisit {
  called: boolean
  wasThere: boolean
  /** As in 2024-03-05 09:07:00. */
  time: string
  address: string
  /** Paths. */
  images: string[]
}

/** A customer without a salesman, reserved by one for a while. Times are in seconds. */
export interface Reservation {
  customer: Member
  salesman: Member
  start: number
  expires: number
  /** When the salesman released the customer, if that was before the end. */
  released?: number
  visit?: PoolVisit
}

const day = 86_400
const term = 15 * day

const now = () => Math.floor(Date.now() / 1000)

export const endOf = ({ released, expires }: Reservation) => released ?? expires

/** The customers without a salesman, and their reservations. */
export function createPool(members: readonly Member[]) {
  const reservations: Reservation[] = []

  /** The reservation of a customer at a time. */
  const reservationOf = (customer: Member, time = now()) =>
    reservations.find((each) => each.customer === customer && each.start <= time && time < endOf(each))

  return {
    /** The oldest first. */
    reservations,
    reservationOf,
    /** The reservations of some salesmen, the newest first. */
    madeBy: (salesmen: readonly Member[]) =>
      reservations.filter(({ salesman }) => salesmen.includes(salesman)).reverse(),
    get customers() {
      return members.filter(({ role, parent_id }) => role === 'customer' && !parent_id)
    },
    reserve(customer: Member, salesman: Member, start = now()): Reservation {
      const reservation: Reservation = { customer, salesman, start, expires: start + term }
      reservations.push(reservation)
      return reservation
    },
    release(reservation: Reservation) {
      reservation.released = now()
    },
  }
}
