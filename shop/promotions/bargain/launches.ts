import { periodOf, type OfferLine } from '../offers.ts'
import type { BargainOffer } from './offers.ts'

/** A bargain that a customer has started. Times are in seconds. */
export interface BargainLaunch {
  launch_id: number
  member_id: number
  offer: BargainOffer
  line: OfferLine
  start_time: number
  end_time: number
}

export function createBargains() {
  const launches: BargainLaunch[] = []
  const now = () => Math.floor(Date.now() / 1000)
  return {
    launches,
    runningOf: (offer: BargainOffer, member_id?: number) =>
      launches.find(
        (launch) => launch.offer === offer && launch.member_id === member_id && launch.end_time > now(),
      ),
    launch({ offer, line }: Pick<BargainLaunch, 'offer' | 'line'>, member_id: number) {
      const start_time = now()
      const { end } = periodOf(offer, start_time)
      const launch = { launch_id: launches.length + 1, member_id, offer, line, start_time, end_time: end }
      launches.push(launch)
      return launch
    },
  }
}
