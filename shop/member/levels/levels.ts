import type { MemberLevel } from '../../../src/features/member/levels/contract.ts'
import type { Member } from '../../account/members.ts'
import { grant } from '../../account/reward/grant.ts'
import type { ShopState } from '../../state.ts'
import { cardRecord } from './cards.ts'

const level = (
  level_id: number,
  level_name: string,
  growth: number,
  rest: Partial<MemberLevel>,
): MemberLevel => ({
  level_id,
  level_name,
  growth,
  remark: '',
  is_free_shipping: 0,
  consume_discount: 100,
  point_feedback: '1',
  send_point: 0,
  send_balance: '0.00',
  send_coupon: '',
  ...rest,
})

/** The levels that customers grow into, the first one from the start. */
export const growthLevels = [
  level(1, '普通客户', 0, {}),
  level(2, '银牌客户', 1000, { send_point: 100 }),
  level(3, '金牌客户', 10_000, { consume_discount: 97, send_point: 500, send_coupon: '1,5' }),
  level(4, '铂金客户', 30_000, {
    consume_discount: 97,
    send_point: 1000,
    send_balance: '20.00',
    send_coupon: '1,2,9',
  }),
  level(5, '钻石客户', 100_000, {
    consume_discount: 97,
    send_point: 3000,
    send_balance: '88.00',
    send_coupon: '1,2,5,9',
  }),
]

/** From this level on, some goods cost less. */
const generousFrom = 3

const levelFor = (reached: number) => growthLevels.filter(({ growth }) => growth <= reached).at(-1)

/** The level that a customer has grown into, with or without a card. */
export const grownLevel = ({ wallets }: ShopState, member: Member) =>
  levelFor(wallets.of(member).growth)?.level_id ?? 0

export const isGoodCustomer = (shop: ShopState, member: Member) => grownLevel(shop, member) >= generousFrom

/** Gives a customer the gifts of the levels just reached. Each level brings its gifts only once. */
export function giveLevelGifts(shop: ShopState, member: Member, grown: number, create_time?: number) {
  if (member.role !== 'customer') return
  const { growth } = shop.wallets.of(member)
  const gifts = shop.wallets
    .entriesOf(member, ['point'])
    .filter(({ from_type }) => from_type === 'memberlevel')
  for (const { level_id, growth: from, send_point, send_balance, send_coupon } of growthLevels) {
    if (from > growth || from <= growth - grown || gifts.some(({ type_tag }) => type_tag === level_id))
      continue
    const reward = { point: send_point, balance: send_balance, coupons: send_coupon }
    grant(shop, member, reward, { from_type: 'memberlevel', type_tag: level_id, create_time })
  }
}

/** The customer's card, or the level if there is no card. */
export function standingOf({ wallets, cards }: ShopState, member: Member) {
  const holding = cards.heldBy(member)
  const { growth } = wallets.of(member)
  const info = holding ? cardRecord(holding.card) : member.role === 'customer' ? levelFor(growth) : undefined
  return {
    growth,
    member_level: info?.level_id ?? 0,
    member_level_name: info?.level_name ?? '',
    member_level_type: holding ? 1 : 0,
    member_level_info: info,
    level_expire_time: holding ? Math.floor(holding.end.getTime() / 1000) : 0,
  }
}
