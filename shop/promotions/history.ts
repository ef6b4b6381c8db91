/*
 * Gives a new shop state a past in promotions by playing customer 104 through the ordinary
 * checkouts, so that stored orders and groups come about as real ones do. Each entry of the two
 * tables is bought, paid as far as its outcome needs, and then moved to that outcome. The presales
 * come first, then the groups. Every step works on the newest presale or group, so the entries
 * must run one after another.
 */
import type { Member } from '../account/members.ts'
import { lineFor, offerWith, type Offer } from '../catalogue/offers/offer.ts'
import { presales } from '../catalogue/offers/presales.ts'
import type { CheckoutKind } from '../checkout/kind.ts'
import { buy } from '../checkout/routesFor.ts'
import type { ShopState } from '../state.ts'
import { moveGroup } from './groups/groups.ts'
import { pinfanCheckout } from './pinfan/checkout.ts'
import { pinfans } from './pinfan/offers.ts'
import { pintuanCheckout } from './pintuan/checkout.ts'
import { pintuans } from './pintuan/offers.ts'
import { presaleCheckout } from './presale/checkout.ts'
import { closePresale, payRest, type PresaleOrder } from './presale/orders.ts'

/** The groups that customer 104 started, by the id of the offer, and what became of them. */
const groups: [CheckoutKind, Offer[], id: number, to?: 'complete' | 'won' | 'lost' | 'failed'][] = [
  [pintuanCheckout, pintuans, 3, 'failed'],
  [pintuanCheckout, pintuans, 4, 'complete'],
  [pintuanCheckout, pintuans, 1],
  [pinfanCheckout, pinfans, 2, 'failed'],
  [pinfanCheckout, pinfans, 1, 'lost'],
  [pinfanCheckout, pinfans, 3, 'won'],
  [pinfanCheckout, pinfans, 5],
]

/** The presales that customer 104 booked, and what became of them. */
const bookings: [goods: string, to: PresaleOrder['status']][] = [
  ['春季新采菊花', 'closed'],
  ['智能分药盒', 'completed'],
  ['智能分药盒', 'booked'],
  ['春季新采菊花', 'booked'],
  ['春季新采菊花', 'unpaid'],
]

function createPresales(shop: ShopState, visitor: Member) {
  for (const [name, to] of bookings) {
    const offer = presales.find(({ goods }) => goods.name === name)
    if (!offer) continue
    const seed = { presale_id: String(offer.id), sku_id: String(lineFor(offer).sku.sku_id), num: '1' }
    const fields = { ...seed, delivery: '{"delivery_type":"express"}' }
    buy({ shop, visitor, member: () => visitor, fields }, presaleCheckout)
    // `buy` has just booked this presale, so it is the last one in the list. Another booking in
    // between would make the steps below act on the wrong one.
    const presale = shop.presales.at(-1)
    if (!presale || to === 'unpaid') continue
    if (to === 'closed') closePresale(shop, presale)
    else shop.payments.settle(presale.out_trade_no)
    // A completed presale needs two payments: the one settled above, and the rest, for which
    // `payRest` opens the trade number that is settled here.
    if (to === 'completed') shop.payments.settle(payRest(shop, presale, false))
  }
}

export function createPromotionHistory(shop: ShopState) {
  const visitor = shop.members.find(({ member_id }) => member_id === 104)
  if (!visitor) return
  createPresales(shop, visitor)
  for (const [kind, offers, id, to] of groups) {
    const offer = offerWith(offers, id)
    if (!offer) continue
    const seed = { pintuan_goods_id: String(lineFor(offer).id), num: '1' }
    const fields = { ...seed, delivery: '{"delivery_type":"express"}' }
    // The payment must be settled before the group is moved, because an order gets its place in a
    // group only once it is paid.
    shop.payments.settle(buy({ shop, visitor, member: () => visitor, fields }, kind).out_trade_no)
    // Without a `group_id`, `moveGroup` takes the newest group, the one this purchase has started.
    // Entries without an outcome leave their group running with customer 104 as its only member.
    if (to) moveGroup(shop, new URLSearchParams({ to }))
  }
}
