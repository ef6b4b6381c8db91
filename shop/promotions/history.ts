import type { CheckoutKind } from '../checkout/kind.ts'
import { buy } from '../checkout/routesFor.ts'
import type { ShopState } from '../state.ts'
import { moveGroup } from './groups/groups.ts'
import { lineFor, offerWith, type Offer } from './offers.ts'
import { pinfanCheckout } from './pinfan/checkout.ts'
import { pinfans } from './pinfan/offers.ts'
import { pintuanCheckout } from './pintuan/checkout.ts'
import { pintuans } from './pintuan/offers.ts'

/** The groups that the customer with the id 104 has begun: by the promotion's id, and what has become of them. */
const groups: [CheckoutKind, Offer[], id: number, to?: 'complete' | 'won' | 'lost' | 'failed'][] = [
  [pintuanCheckout, pintuans, 3, 'failed'],
  [pintuanCheckout, pintuans, 4, 'complete'],
  [pintuanCheckout, pintuans, 1],
  [pinfanCheckout, pinfans, 2, 'failed'],
  [pinfanCheckout, pinfans, 1, 'lost'],
  [pinfanCheckout, pinfans, 3, 'won'],
  [pinfanCheckout, pinfans, 5],
]

export function createPromotionHistory(shop: ShopState) {
  const visitor = shop.members.find(({ member_id }) => member_id === 104)
  if (!visitor) return
  for (const [kind, offers, id, to] of groups) {
    const offer = offerWith(offers, id)
    if (!offer) continue
    const seed = { pintuan_goods_id: String(lineFor(offer).id), num: '1' }
    const fields = { ...seed, delivery: '{"delivery_type":"express"}' }
    shop.payments.settle(buy({ shop, visitor, member: () => visitor, fields }, kind).out_trade_no)
    if (to) moveGroup(shop, new URLSearchParams({ to }))
  }
}
