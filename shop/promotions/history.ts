import type { CheckoutKind, Seed } from '../checkout/kind.ts'
import { buy } from '../checkout/routesFor.ts'
import type { ShopState } from '../state.ts'
import { moveGroup } from './groups/groups.ts'
import { lineFor, offerWith, type Offer } from './offers.ts'
import { pinfanCheckout } from './pinfan/checkout.ts'
import { pinfans } from './pinfan/offers.ts'
import { pintuanCheckout } from './pintuan/checkout.ts'
import { pintuans } from './pintuan/offers.ts'
import { presaleCheckout } from './presale/checkout.ts'
import { presales } from './presale/offers.ts'

/** Who has taken part in promotions before the shop's start. */
const buyerId = 104

function purchase(shop: ShopState, kind: CheckoutKind, seed: Seed, isPaid = true) {
  const visitor = shop.members.find(({ member_id }) => member_id === buyerId)
  if (!visitor) return
  const fields = { delivery: '{"delivery_type":"express"}', ...seed }
  const { out_trade_no } = buy({ shop, visitor, member: () => visitor, fields }, kind)
  if (isPaid) shop.payments.settle(out_trade_no)
}

/** By the promotion's id, and what has become of the group that he has begun. */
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
  for (const [kind, offers, id, to] of groups) {
    const offer = offerWith(offers, id)
    if (!offer) continue
    purchase(shop, kind, { pintuan_goods_id: String(lineFor(offer).id), num: '1' })
    if (to) moveGroup(shop, new URLSearchParams({ to }))
  }
  presales.forEach((offer, index) => {
    const { sku_id } = lineFor(offer).sku
    purchase(
      shop,
      presaleCheckout,
      { presale_id: String(offer.id), sku_id: String(sku_id), num: '1' },
      index !== 0,
    )
  })
}
