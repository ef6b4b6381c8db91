import { dateText } from '../../src/services/time.ts'
import type { Member } from '../account/members.ts'
import { grant } from '../account/reward/grant.ts'
import { goodsNamed, mainSku } from '../catalogue/catalogue.ts'
import { growthLevels, standingOf } from '../member/levels/levels.ts'
import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'
import type { Activity, Award } from './activities.ts'
import { sendPrize } from './sendPrize.ts'

/** A customer's draw, with what it has won. Times are in seconds. */
interface Draw {
  activity: Activity
  member: Member
  time: number
  award?: Award
}

const day = 24 * 3600
const now = () => Math.floor(Date.now() / 1000)

/** `luck` returns a number from 0 to 1 for each draw. The lower it is, the nearer the prize is to the start of the list. */
export const createDraws = () => ({ all: [] as Draw[], luck: () => Math.random() })

export function periodOf({ from, until }: Activity) {
  const midnight = new Date().setHours(0, 0, 0, 0) / 1000
  return { start_time: midnight + from * day, end_time: midnight + until * day - 1 }
}

export function statusOf(activity: Activity) {
  const { start_time, end_time } = periodOf(activity)
  return now() < start_time ? 0 : now() <= end_time ? 1 : 2
}

/** How often a member can still draw. Visitors can't. */
export function chancesLeft({ draws }: ShopState, activity: Activity, member?: Member) {
  if (!member) return 0
  const { daily, total = 0 } = activity
  const today = dateText(new Date())
  const used = draws.all.filter(
    (draw) =>
      draw.activity === activity &&
      draw.member === member &&
      (!daily || dateText(new Date(draw.time * 1000)) === today),
  )
  return Math.max((daily ?? total) - used.length, 0)
}

export const levelNames = ({ levels = [] }: Activity) =>
  growthLevels
    .filter(({ level_id }) => levels.includes(level_id))
    .map(({ level_name }) => level_name)
    .join('、')

/** Nobody can be sent goods without an address. */
const canHave = ({ addresses }: ShopState, member: Member, { gift }: Award) =>
  !gift || Boolean(addresses.defaultOf(member.member_id, 1))

function pickAward(shop: ShopState, { awards }: Activity, member: Member) {
  let rest = shop.draws.luck()
  const award = awards.find(({ chance }) => (rest -= chance) < 0)
  return award && canHave(shop, member, award) ? award : undefined
}

/** Records a draw and gives the member the prize, if any. With a `time`, the draw is from the past. */
export function record(shop: ShopState, draw: Omit<Draw, 'time'> & { time?: number }) {
  const { activity, member, award, time } = draw
  const reason = { from_type: 'game', type_tag: activity.id, create_time: time } as const
  shop.draws.all.push({ ...draw, time: time ?? now() })
  shop.wallets.book(member, { ...reason, account: 'point', amount: -activity.points })
  if (award) grant(shop, member, award, reason)
  const address = award?.gift && !time && shop.addresses.defaultOf(member.member_id, 1)
  if (address) {
    sendPrize(shop, member, mainSku(goodsNamed(award.gift ?? '')), {
      type: 'express',
      title: '快递配送',
      address,
    })
  }
}

/** Returns what a member wins, if anything. */
export function draw(shop: ShopState, activity: Activity, member: Member) {
  const { levels, points } = activity
  if (member.role !== 'customer') throw new Refusal('仅客户可参与活动')
  if (statusOf(activity) !== 1) throw new Refusal('活动未在进行中')
  if (levels && !levels.includes(standingOf(shop, member).member_level)) {
    throw new Refusal(`仅${levelNames(activity)}可参与该活动`)
  }
  if (!chancesLeft(shop, activity, member)) throw new Refusal('您的抽奖次数已用完')
  if (shop.wallets.of(member).point < points) throw new Refusal('积分不足')
  const award = pickAward(shop, activity, member)
  record(shop, { activity, member, award })
  return award
}
