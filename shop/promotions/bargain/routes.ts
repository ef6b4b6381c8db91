import { bargainCheckout } from './checkout.ts'
import {
  bargainCuts,
  bargainLaunch,
  bargainPage,
  cutBargain,
  ownBargains,
  runningBargains,
} from '../../../src/features/promotions/bargain/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { routesFor } from '../../checkout/routesFor.ts'
import { ok, on, pageOf } from '../../protocol.ts'
import { named, offerPage } from '../lists.ts'
import { goodsStockOf, lineFor } from '../offers.ts'
import { Refusal } from '../../refusal.ts'
import { bargains } from './offers.ts'
import { bargainDetailRoutes } from './detail.ts'
import { nextCut, runningOf, statusOf, type BargainLaunch } from './launches.ts'
import { launchRecord, personOf } from './record.ts'

const launchWith = (launches: readonly BargainLaunch[], id?: string) => {
  const launch = launches.find(({ launch_id }) => launch_id === Number(id))
  if (!launch) throw new Refusal('砍价活动不存在')
  return launch
}

export const bargainRoutes = [
  ...bargainDetailRoutes,

  on(bargainPage, ({ fields, shop, visitor }) => {
    const excludes = fields.is_exclude_bargaining === '1'
    const offers = bargains.filter((offer) => !excludes || !runningOf(shop, offer, visitor))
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

  on(runningBargains, ({ shop, visitor }) => {
    const running = shop.bargains.launches.filter(
      (launch) => launch.member === visitor && statusOf(launch, shop) === 0,
    )
    return ok(running.map((launch) => launchRecord(launch, shop, visitor)))
  }),

  on(ownBargains, ({ fields, shop, member }) => {
    const viewer = member()
    const own = shop.bargains.launches.filter(
      (launch) =>
        launch.member === viewer &&
        (fields.status === 'all' || statusOf(launch, shop) === Number(fields.status)),
    )
    const { list, ...counts } = pageOf(
      own.sort((one, other) => other.start_time - one.start_time),
      fields,
    )
    return ok({
      ...counts,
      list: list.map((launch) => ({
        ...launchRecord(launch, shop, viewer),
        bargain_record: launch.cuts.map((cut) => personOf(cut.member)),
      })),
    })
  }),

  on(bargainLaunch, ({ fields, shop, visitor }) =>
    ok(launchRecord(launchWith(shop.bargains.launches, fields.id), shop, visitor)),
  ),

  on(bargainCuts, ({ fields, shop }) => {
    const { cuts } = launchWith(shop.bargains.launches, fields.id)
    const { list, ...counts } = pageOf([...cuts].reverse(), fields)
    return ok({
      ...counts,
      list: list.map(({ member, money }) => ({ ...personOf(member), money: formatCents(money) })),
    })
  }),

  on(cutBargain, ({ fields, shop, member }) => {
    const friend = member()
    const launch = launchWith(shop.bargains.launches, fields.id)
    if (launch.member === friend) throw new Refusal('不能给自己砍价')
    if (statusOf(launch, shop)) throw new Refusal('砍价已结束')
    if (launch.cuts.some((cut) => cut.member === friend)) throw new Refusal('您已帮好友砍过价了')
    const money = nextCut(launch)
    launch.cuts.push({ member: friend, money })
    return ok({ bargain_money: formatCents(money) })
  }),

  ...routesFor(bargainCheckout),
]
