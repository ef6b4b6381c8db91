import type { Member } from '../../account/members.ts'
import { bargains, type BargainOffer } from '../../catalogue/offers/bargains.ts'
import { lineFor, offerWith, periodOf, type OfferLine } from '../../catalogue/offers/offer.ts'
import type { ShopState } from '../../state.ts'

/** A bargain that a customer has started. Amounts are in cents, times in seconds. */
export interface BargainLaunch {
  launch_id: number
  member: Member
  offer: BargainOffer
  line: OfferLine
  /** What friends have taken off the price, the oldest cut first. */
  cuts: { member: Member; money: number }[]
  start_time: number
  end_time: number
}

export const priceNow = ({ line, cuts }: BargainLaunch) =>
  line.sku.price - cuts.reduce((total, { money }) => total + money, 0)

const now = () => Math.floor(Date.now() / 1000)

type Orders = Pick<ShopState, 'orders'>

/**
 * The status as the app knows it. 0: friends can still cut the price. 1: it has reached its lowest, or the customer
 * bought before that. 2: the time ran out first.
 */
export function statusOf(launch: BargainLaunch, shop: Orders) {
  if (priceNow(launch) <= launch.line.price || orderOf(shop, launch)) return 1
  return launch.end_time > now() ? 0 : 2
}

/** The customer's own bargain for the goods, while it runs. */
export const runningOf = (
  shop: Orders & Pick<ShopState, 'bargains'>,
  offer: BargainOffer,
  member: Member | undefined,
) =>
  shop.bargains.launches.find(
    (launch) => launch.offer === offer && launch.member === member && statusOf(launch, shop) === 0,
  )

/** The order in which a bargain was bought. It can only be bought once. */
export const orderOf = ({ orders }: Orders, { launch_id }: BargainLaunch) =>
  orders.all.find(
    ({ promotion, status }) =>
      promotion?.type === 'bargain' && promotion.id === launch_id && status !== 'closed',
  )

/** What the next friend takes off: the third one reaches the lowest price. */
export function nextCut(launch: BargainLaunch) {
  const { line } = launch
  return Math.min(priceNow(launch) - line.price, Math.ceil((line.sku.price - line.price) * 0.4))
}

const hour = 3600

/** Who started which bargain, how much of the reduction is reached, and how many hours ago it began. */
const seeds: [member_id: number, bargain: number, part: number, age: number][] = [
  [104, 2, 0.4, 2],
  [104, 4, 1, 20],
  [104, 3, 0.3, 60],
  [105, 1, 0.6, 5],
  [101, 2, 0.35, 3],
  [101, 4, 1, 20],
  [101, 3, 0.3, 60],
]

function seedLaunches(members: readonly Member[]) {
  const friends = members.filter(({ role }) => role === 'customer').slice(-4)
  return seeds.flatMap(([member_id, bargain, part, age], index): BargainLaunch[] => {
    const member = members.find((other) => other.member_id === member_id)
    const offer = offerWith(bargains, bargain)
    if (!member || !offer) return []
    const line = lineFor(offer)
    const off = Math.round((line.sku.price - line.price) * part)
    const each = Math.floor(off / friends.length)
    // The first friend also cuts what rounding has left over.
    const cutBy = (place: number) => (place ? each : off - each * (friends.length - 1))
    const start_time = now() - age * hour
    return [
      {
        launch_id: index + 1,
        member,
        offer,
        line,
        start_time,
        cuts: friends.map((friend, place) => ({ member: friend, money: cutBy(place) })),
        end_time: start_time + 48 * hour,
      },
    ]
  })
}

export function createBargains(members: readonly Member[]) {
  const launches = seedLaunches(members)
  return {
    launches,
    launch({ offer, line }: Pick<BargainLaunch, 'offer' | 'line'>, member: Member) {
      const start_time = now()
      const { end } = periodOf(offer, start_time)
      const launch = {
        launch_id: launches.length + 1,
        member,
        offer,
        line,
        start_time,
        end_time: end,
        cuts: [],
      }
      launches.push(launch)
      return launch
    },
  }
}
