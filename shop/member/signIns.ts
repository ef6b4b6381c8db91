import { dateText } from '../../src/services/time.ts'
import type { Member } from '../account/members.ts'
import { grant } from '../account/reward/grant.ts'
import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'

/** After this many days, the streak starts over. */
export const cycle = 30

/** The first reward is given every day, the others in addition on one `day` of the streak. */
export const signInRules = [
  { point: 5, growth: 1 },
  { day: 3, point: 5, growth: 0 },
  { day: 7, point: 20, growth: 5 },
  { day: 15, point: 50, growth: 10 },
  { day: 30, point: 100, growth: 30 },
]

const day = 24 * 3600
const dateOf = (time: number) => dateText(new Date(time * 1000))
const now = () => Math.floor(Date.now() / 1000)

/** Who has signed in, and how many days running. Times are in seconds. */
export function createSignIns() {
  const last = new Map<number, { date: string; streak: number }>()

  const hasSigned = ({ member_id }: Member, time = now()) => last.get(member_id)?.date === dateOf(time)

  function streakOf(member: Member, time = now()) {
    const isUnbroken = hasSigned(member, time) || hasSigned(member, time - day)
    return isUnbroken ? (last.get(member.member_id)?.streak ?? 0) : 0
  }

  return {
    hasSigned,
    streakOf,
    /** Returns the day of the streak. */
    sign(member: Member, time = now()) {
      if (hasSigned(member, time)) throw new Refusal('今日已签到')
      const streak = (streakOf(member, time) % cycle) + 1
      last.set(member.member_id, { date: dateOf(time), streak })
      return streak
    },
  }
}

/** Signs a member in and returns the reward. */
export function signIn(shop: ShopState, member: Member, create_time?: number) {
  const streak = shop.signIns.sign(member, create_time)
  const rules = signInRules.filter((rule) => rule.day === undefined || rule.day === streak)
  const reward = {
    point: rules.reduce((sum, { point }) => sum + point, 0),
    growth: rules.reduce((sum, { growth }) => sum + growth, 0),
  }
  grant(shop, member, reward, { from_type: 'signin', type_tag: 0, create_time })
  return reward
}
