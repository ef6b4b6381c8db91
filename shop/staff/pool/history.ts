/*
 * Fills the pool with reservations and visits from a fixed table when the shop is set up. The
 * names in each row are resolved to members, the pool makes the reservation, and its release and
 * visit are then written to the returned object, which is the one the pool keeps.
 */
import { timeStampTurnTime } from '../../../src/services/time.ts'
import type { ShopState } from '../../state.ts'

const day = 86_400

/**
 * Days count backwards, so a larger number is earlier: a start of 62, a visit of 60 and a release
 * of 51 happened in that order.
 */
interface Past {
  customer: string
  salesman: string
  /** How many days ago it began, and was released. */
  start: number
  /**
   * Without it the reservation runs its full 15 days: one from 12 days ago is still held, one from
   * 25 days ago is over.
   */
  released?: number
  /** How many days ago the visit was. */
  visit?: number
  byPhone?: boolean
}

/** The oldest first. */
const past: Past[] = [
  { customer: '徐汇康复医院', salesman: '钱思雨', start: 96, visit: 90 },
  { customer: '天河医药公司', salesman: '林晓', start: 80, visit: 76 },
  { customer: '海曙连锁药房', salesman: '林佳怡', start: 62, released: 51, visit: 60, byPhone: true },
  { customer: '边城药店', salesman: '林晓', start: 40, visit: 37 },
  { customer: '天河医药公司', salesman: '林佳怡', start: 33, released: 30 },
  { customer: '青羊宫药店', salesman: '郑一凡', start: 25, visit: 24 },
  { customer: '湘湖大药房', salesman: '林佳怡', start: 12, visit: 9 },
  { customer: '海曙连锁药房', salesman: '林晓', start: 11, visit: 9 },
  { customer: '徐汇康复医院', salesman: '钱思雨', start: 6, visit: 5, byPhone: true },
  { customer: '雨花诊所', salesman: '林晓', start: 5 },
  { customer: '思明诊所', salesman: '林晓', start: 1 },
]

/** The customers whom salesmen reserved and visited before the shop started. */
export function createPoolHistory({ members, pool }: ShopState) {
  const called = (name: string) => {
    const member = members.find(({ nickname }) => nickname === name)
    // Fails at once if the table names somebody who isn't among the members.
    if (!member) throw new Error(`No member ${name}`)
    return member
  }
  const now = Math.floor(Date.now() / 1000)
  for (const { customer, salesman, start, released, visit, byPhone = false } of past) {
    const reservation = pool.reserve(called(customer), called(salesman), now - start * day)
    // Set directly, because the pool's `release` would use the present time.
    if (released) reservation.released = now - released * day
    if (!visit) continue
    reservation.visit = {
      called: byPhone,
      wasThere: !byPhone,
      time: timeStampTurnTime(now - visit * day),
      address: byPhone ? '' : `示例街 9 号 ${customer}`,
      images: byPhone ? [] : [`upload/store/${customer}.png`, 'upload/licence/营业执照.jpg'],
    }
  }
}
