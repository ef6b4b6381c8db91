import { randomInt } from 'node:crypto'
import { clients } from '../../account/clients.ts'
import type { Member } from '../../account/members.ts'
import { grant } from '../../account/reward/grant.ts'
import type { Viewer } from '../../goods/viewer.ts'
import type { Order } from '../../orders/order.ts'
import { refundOrder } from '../../orders/refund/life.ts'
import { Refusal } from '../../refusal.ts'
import type { ShopState } from '../../state.ts'
import { pinfans, type PinfanOffer } from '../pinfan/offers.ts'
import { pintuans } from '../pintuan/offers.ts'
import type { GroupOffer } from './offers.ts'

/** What a group buys. In a group rebate, only some members get the goods. */
export type GroupSale =
  { promotion: 'pintuan'; offer: GroupOffer } | { promotion: 'pinfan'; offer: PinfanOffer }

/** Customers who buy something together. The first one leads them. */
export type Group = GroupSale & {
  group_id: number
  members: GroupMember[]
  /** In seconds. */
  start_time: number
  end_time: number
  status: 'running' | 'complete' | 'failed'
}

interface GroupMember {
  member: Member
  /** Absent for members whom the development shop has added itself. */
  order?: Order
  /** Whether the member gets the goods; only set when a group rebate is complete. */
  hasWon?: boolean
}

const now = () => Math.floor(Date.now() / 1000)
const hour = 3600

const placesLeft = ({ offer, members }: Group) => offer.pintuan_num - members.length

export const has = ({ members }: Group, member: Member) => members.some((other) => other.member === member)

const isOpen = (group: Group) => group.status === 'running' && group.end_time > now() && placesLeft(group) > 0

/** Customers who don't log in themselves. */
const othersIn = (members: readonly Member[]) =>
  members.filter(({ member_id }) => clients.some((client) => client.member_id === member_id))

/** Groups that others have started. Some lack only one more member. */
export function createGroups(members: readonly Member[]): Group[] {
  const others = othersIn(members)
  const sales: GroupSale[] = [
    ...pintuans.map((offer) => ({ promotion: 'pintuan', offer }) as const),
    ...pinfans.map((offer) => ({ promotion: 'pinfan', offer }) as const),
  ]
  return sales.flatMap((sale, place) =>
    [sale.offer.pintuan_num - 1, 1].map((count, index): Group => {
      const first = place * 3 + index * 7
      const start_time = now() - (1 + place + 9 * index) * hour
      return {
        ...sale,
        group_id: place * 2 + index + 1,
        members: Array.from({ length: count }, (_, each) => others[(first + each) % others.length])
          .filter((member) => member !== undefined)
          .map((member) => ({ member })),
        start_time,
        end_time: start_time + 24 * hour,
        status: 'running',
      }
    }),
  )
}

export const faceOf = ({ member: { headimg, nickname } }: GroupMember) =>
  headimg ?? `upload/head/${nickname}.png`

/** How many groups have bought the goods, including those before the shop's start. */
export const timesBought = (offer: GroupOffer, { groups }: Pick<ShopState, 'groups'>) =>
  Math.floor(offer.sold / offer.pintuan_num) +
  groups.filter((group) => group.offer === offer && group.status === 'complete').length

export const groupWith = ({ groups }: Pick<ShopState, 'groups'>, id?: string | number) =>
  groups.find(({ group_id }) => group_id === Number(id))

/** The groups that a customer can join, the next to end first. */
export const openGroups = ({ groups }: Pick<ShopState, 'groups'>, { offer }: Pick<GroupSale, 'offer'>) =>
  groups
    .filter((group) => group.offer === offer && isOpen(group))
    .sort((one, other) => one.end_time - other.end_time)

/** The group that an order is meant for; absent if it starts a new one. Refuses a group that the customer can't join. */
export function groupFor({ shop, member }: Viewer, sale: GroupSale, id?: string) {
  if (!Number(id)) return undefined
  const group = groupWith(shop, id)
  if (!group || group.offer !== sale.offer || !isOpen(group))
    throw new Refusal('该拼团已满员或已结束，请重新选择')
  if (member && has(group, member)) throw new Refusal('您不能参与自己的团')
  return group
}

/**
 * Gives a paid order its place. Since the customer chose the group, others may have taken its last place, or its time
 * may have run out. The order then starts a new group.
 */
export function takePlace(shop: ShopState, order: Order, sale: GroupSale, wanted?: Group) {
  const group = wanted && isOpen(wanted) && !has(wanted, order.buyer) ? wanted : startGroup(shop, sale)
  order.group = group
  join(shop, group, { member: order.buyer, order })
}

function startGroup({ groups }: ShopState, sale: GroupSale) {
  const group: Group = {
    ...sale,
    group_id: groups.length + 1,
    members: [],
    start_time: now(),
    end_time: now() + 24 * hour,
    status: 'running',
  }
  groups.push(group)
  return group
}

function join(shop: ShopState, group: Group, member: GroupMember, chosen?: GroupMember) {
  group.members.push(member)
  if (placesLeft(group) > 0) return
  group.status = 'complete'
  if (group.promotion === 'pinfan') draw(shop, group.members, group.offer, chosen)
}

/** Draws the winners, who get the goods. The others get their money back, and the reward. `chosen` always wins. */
function draw(
  shop: ShopState,
  members: GroupMember[],
  { chengtuan_num, reward }: PinfanOffer,
  chosen?: GroupMember,
) {
  const left = [...members]
  for (let count = 0; count < chengtuan_num; count++) {
    const place = !count && chosen ? left.indexOf(chosen) : randomInt(left.length)
    for (const winner of left.splice(place, 1)) winner.hasWon = true
  }
  for (const loser of left) {
    loser.hasWon = false
    if (!loser.order) continue
    refundOrder(shop, loser.order, '拼团返利未拼中')
    grant(shop, loser.member, reward, { from_type: 'pinfan', type_tag: loser.order.order_id })
  }
}

function fail(shop: ShopState, group: Group) {
  group.status = 'failed'
  for (const { order } of group.members) if (order) refundOrder(shop, order, '拼团未成功')
}

/** Ends the groups whose time has run out. */
export function endGroups(shop: ShopState) {
  for (const group of shop.groups) {
    if (group.status === 'running' && group.end_time <= now()) fail(shop, group)
  }
}

/**
 * Plays the other customers in development, as in `/_shop/group?group_id=12`. One more customer joins, or with
 * `to=complete` as many as the group takes. Then the first member wins with `to=won`, and the last one with `to=lost`.
 * `to=failed` ends the group. Without an id, it is the newest group.
 */
export function moveGroup(shop: ShopState, query: URLSearchParams) {
  const id = query.get('group_id')
  const group = id ? groupWith(shop, id) : shop.groups.at(-1)
  if (!group) return null
  const to = query.get('to')
  if (group.status === 'running' && to === 'failed') fail(shop, group)
  for (const member of othersIn(shop.members).filter((other) => !has(group, other))) {
    if (group.status !== 'running') break
    const next = { member }
    const winners = { won: group.members[0], lost: next }
    join(shop, group, next, to === 'won' || to === 'lost' ? winners[to] : undefined)
    if (!to || to === 'failed') break
  }
  const { group_id, status, members } = group
  return { group_id, status, members: members.length }
}
