import { formatCents, toCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import { grant } from '../account/reward/grant.ts'
import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'

/** A sum that customers split among themselves. */
interface Packet {
  hongbao_id: number
  name: string
  /** In cents. */
  money: number
  /** How many split it, and for how many hours their group is open. */
  num: number
  hours: number
  /** In days from now. */
  from: number
  until: number
}

/** Customers who split a packet; the first has opened the group. Times are in seconds. */
export interface Group {
  group_id: number
  packet: Packet
  members: Member[]
  /** What each member got, in cents; empty until the group is complete. */
  shares: number[]
  start_time: number
}

const packet = (hongbao_id: number, name: string, yuan: number, num: number, rest: Partial<Packet> = {}) => ({
  hongbao_id,
  name,
  money: toCents(yuan),
  num,
  hours: 24,
  from: -10,
  until: 20,
  ...rest,
})

export const packets: Packet[] = [
  packet(1, '双人采购红包', 20, 2),
  packet(2, '药店联盟红包', 66.6, 3, { hours: 48 }),
  packet(3, '同行互助大红包', 188, 7),
  packet(4, '国庆采购红包', 50, 3, { from: -80, until: -60 }),
]

const now = () => Math.floor(Date.now() / 1000)
const day = 24 * 3600

export const periodOf = ({ from, until }: Packet) => {
  const midnight = new Date().setHours(0, 0, 0, 0) / 1000
  return { start_time: midnight + from * day, end_time: midnight + until * day - 1 }
}

export const endOf = ({ start_time, packet }: Group) => start_time + packet.hours * 3600

export const stateOf = (group: Group) => (group.shares.length ? 1 : endOf(group) > now() ? 0 : 2)

export const isRunning = (packet: Packet) => periodOf(packet).end_time > now()

/** Splits a sum by chance. Everybody gets at least a tenth of an equal share. */
function split(money: number, num: number, luck: () => number) {
  const least = Math.floor(money / num / 10)
  const weights = Array.from({ length: num }, () => luck() + 0.05)
  const sum = weights.reduce((total, weight) => total + weight, 0)
  const shares = weights.map((weight) => least + Math.floor(((money - least * num) * weight) / sum))
  const rest = money - shares.reduce((total, share) => total + share, 0)
  return shares.map((share, index) => (index ? share : share + rest))
}

export const createPacketGroups = () => [] as Group[]

/** A member's newest group for a packet. If it has failed, the member can open or join a new one. */
export const groupFor = ({ packetGroups }: ShopState, { hongbao_id }: Packet, member?: Member) =>
  packetGroups.findLast(
    ({ packet, members }) => packet.hongbao_id === hongbao_id && member && members.includes(member),
  )

function checkMember(shop: ShopState, packet: Packet, member: Member) {
  if (member.role !== 'customer') throw new Refusal('仅客户可瓜分红包')
  if (!isRunning(packet)) throw new Refusal('活动已结束')
  const known = groupFor(shop, packet, member)
  if (known && stateOf(known) !== 2) throw new Refusal('您已参与该红包活动')
}

export function launch(shop: ShopState, packet: Packet, member: Member, start_time = now()): Group {
  if (start_time === now()) checkMember(shop, packet, member)
  const group_id = shop.packetGroups.length + 1
  const group = { group_id, packet, members: [member], shares: [], start_time }
  shop.packetGroups.push(group)
  return group
}

/** Adds a member to a group. When the group is complete, everybody gets a share. */
export function join(shop: ShopState, group: Group, member: Member, time?: number) {
  const { packet, members, group_id } = group
  if (!time) {
    checkMember(shop, packet, member)
    if (stateOf(group)) throw new Refusal('该队伍已结束，无法加入')
  }
  members.push(member)
  if (members.length < packet.num) return
  group.shares = split(packet.money, packet.num, shop.draws.luck)
  members.forEach((each, index) => {
    const balance_money = formatCents(group.shares[index] ?? 0)
    grant(shop, each, { balance_money }, { from_type: 'hongbao', type_tag: group_id, create_time: time })
  })
}
