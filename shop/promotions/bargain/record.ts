/*
 * Builds the answer for a started bargain from its stored data and from values worked out on each
 * call, such as price, status and order. Two flags depend on who asks: `self` compares the owner
 * with the viewer's member, `cut` looks for the visitor among the friends.
 */
import { formatCents } from '../../../src/services/money.ts'
import type { Member } from '../../account/members.ts'
import { stockOf } from '../../catalogue/offers/offer.ts'
import { descriptionOf } from '../../goods/description.ts'
import { viewerOf } from '../../goods/viewer.ts'
import type { Call } from '../../protocol.ts'
import { orderOf, priceNow, statusOf, type BargainLaunch } from './launches.ts'

/**
 * Picks these fields one by one, so that nothing else of a member is sent.
 */
export const personOf = ({ member_id, nickname, headimg = '' }: Member) => ({ member_id, nickname, headimg })

/** A started bargain, as the visitor sees it. To salesmen, a bargain of the customer being served is their own. */
export function launchRecord(launch: BargainLaunch, call: Pick<Call, 'shop' | 'visitor'>) {
  const { shop, visitor } = call
  const { launch_id, member, line, offer, cuts, start_time, end_time } = launch
  const { sku_name, sku_image } = descriptionOf(line.sku)
  // `order_id` is 0 while no order exists for the launch, or only closed ones.
  return {
    ...personOf(member),
    launch_id,
    sku_name,
    sku_image,
    start_time,
    end_time,
    price: formatCents(line.sku.price),
    floor_price: formatCents(line.price),
    curr_price: formatCents(priceNow(launch)),
    curr_num: cuts.length,
    bargain_stock: stockOf(line, shop),
    status: statusOf(launch, shop),
    bargain_status: 1,
    buy_type: offer.buy_type,
    order_id: orderOf(shop, launch)?.order_id ?? 0,
    self: member === viewerOf(call).member,
    cut: cuts.some((cut) => cut.member === visitor),
  }
}
