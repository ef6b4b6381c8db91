/*
 * Serves the bargain screens: the offers, the customer's launches, a single launch with its cuts,
 * and the cutting itself. All of them work on the shop's list of launches. A cut is only pushed to
 * its launch; price and status are derived from the cuts each time, so the next answer already
 * reflects it.
 */
import {
  bargainCuts,
  bargainLaunch,
  bargainPage,
  cutBargain,
  ownBargains,
  runningBargains,
} from '../../../src/features/promotions/bargain/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { bargains } from '../../catalogue/offers/bargains.ts'
import { goodsStockOf, lineFor } from '../../catalogue/offers/offer.ts'
import { routesFor } from '../../checkout/routesFor.ts'
import { viewerOf } from '../../goods/viewer.ts'
import { ok, on, pageOf } from '../../protocol.ts'
import { Refusal } from '../../refusal.ts'
import { named, offerPage } from '../lists.ts'
import { bargainCheckout } from './checkout.ts'
import { bargainDetailRoutes } from './detail.ts'
import { nextCut, runningOf, statusOf, type BargainLaunch } from './launches.ts'
import { launchRecord, personOf } from './record.ts'

/**
 * Finds a launch whoever owns it, as friends have to open and cut it. A missing id becomes NaN,
 * which equals nothing, and is refused like an unknown one.
 */
const launchWith = (launches: readonly BargainLaunch[], id?: string) => {
  const launch = launches.find(({ launch_id }) => launch_id === Number(id))
  if (!launch) throw new Refusal('砍价活动不存在')
  return launch
}

export const bargainRoutes = [
  ...bargainDetailRoutes,

  on(bargainPage, (call) => {
    const { fields, shop } = call
    const excludes = fields.is_exclude_bargaining === '1'
    // Goods whose bargain has ended stay in the list, because `runningOf` finds only launches with
    // status 0.
    const offers = bargains.filter((offer) => !excludes || !runningOf(shop, offer, viewerOf(call).member))
    return ok(
      offerPage(offers, fields, fields.id_arr, (offer) => ({
        ...named(offer),
        bargain_id: offer.id,
        floor_price: formatCents(lineFor(offer).price),
        sale_num: offer.sold,
        bargain_stock: goodsStockOf(offer, shop),
      })),
    )
  }),

  on(runningBargains, (call) => {
    const running = call.shop.bargains.launches.filter(
      (launch) => launch.member === viewerOf(call).member && statusOf(launch, call.shop) === 0,
    )
    return ok(running.map(({ launch_id }) => ({ launch_id })))
  }),

  on(ownBargains, (call) => {
    const { fields, shop, member } = call
    const viewer = shop.staff.buyerFor(member())
    // Any status but 'all' is compared as a number, so a missing one becomes NaN and matches no
    // launch.
    const own = shop.bargains.launches.filter(
      (launch) =>
        launch.member === viewer &&
        (fields.status === 'all' || statusOf(launch, shop) === Number(fields.status)),
    )
    // `filter` has made a new array, so sorting in place leaves the shop's own list in its order.
    // Sorting comes before paging to put the newest launches on the first page.
    const { list, ...counts } = pageOf(
      own.sort((one, other) => other.start_time - one.start_time),
      fields,
    )
    return ok({
      ...counts,
      list: list.map((launch) => ({
        ...launchRecord(launch, call),
        bargain_record: launch.cuts.map((cut) => personOf(cut.member)),
      })),
    })
  }),

  on(bargainLaunch, (call) =>
    ok(launchRecord(launchWith(call.shop.bargains.launches, call.fields.id), call)),
  ),

  on(bargainCuts, ({ fields, shop }) => {
    const { cuts } = launchWith(shop.bargains.launches, fields.id)
    // Cuts are stored oldest first and shown newest first. The copy matters, as `reverse` would
    // otherwise turn round the launch's own list.
    const { list, ...counts } = pageOf([...cuts].reverse(), fields)
    return ok({
      ...counts,
      list: list.map(({ member, money }) => ({ ...personOf(member), money: formatCents(money) })),
    })
  }),

  on(cutBargain, ({ fields, shop, member }) => {
    const friend = member()
    const launch = launchWith(shop.bargains.launches, fields.id)
    // Compares the owner with the member that the friend buys for, not just with the friend, while
    // the cut below is recorded under the friend.
    if (launch.member === shop.staff.buyerFor(friend)) throw new Refusal('不能给自己砍价')
    // Stops both other states: 1, at the lowest price or bought, and 2, out of time.
    if (statusOf(launch, shop)) throw new Refusal('砍价已结束')
    if (launch.cuts.some((cut) => cut.member === friend)) throw new Refusal('您已帮好友砍过价了')
    // Has to be worked out before the push, as it depends on the cuts so far. From 5000 down to
    // 3000 a cut is 800, so friends take off 800, 800 and the remaining 400, after which the
    // status is 1.
    const money = nextCut(launch)
    launch.cuts.push({ member: friend, money })
    return ok({ bargain_money: formatCents(money) })
  }),

  ...routesFor(bargainCheckout),
]
