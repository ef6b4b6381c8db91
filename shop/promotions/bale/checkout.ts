/*
 * Prices a checkout in which the customer mixes sizes from one offer and pays a fixed price for
 * every `bale.num` units. `read` checks the offer and the chosen sizes, scales the fixed price to
 * the count, and spreads it over the lines in proportion to their regular value.
 */
import { baleOrder } from '../../../src/features/promotions/bale/contract.ts'
import { readAs } from '../../../src/platform/json.ts'
import { formatCents } from '../../../src/services/money.ts'
import { skuOf } from '../../catalogue/catalogue.ts'
import { promotedLine } from '../../checkout/basket.ts'
import { checkoutKind, readNum } from '../../checkout/kind.ts'
import { checkGoods } from '../../goods/purchase.ts'
import { sum } from '../../orders/bill.ts'
import { Refusal } from '../../refusal.ts'
import { bales } from './offers.ts'

/** Splits an amount by weights. The parts add up to it, to the cent. */
function share(amount: number, weights: number[]) {
  const total = sum(weights)
  // Rounds running totals instead of single parts, so rounding errors can't pile up: 2990 over the
  // weights 1, 1, 1 has the totals 997, 1993, 2990 and the parts 997, 996, 997.
  const upTo = (end: number) => Math.round((amount * sum(weights.slice(0, end))) / total)
  return weights.map((_, index) => upTo(index + 1) - upTo(index))
}

export const baleCheckout = checkoutKind({
  endpoints: baleOrder,
  allows: ['coupons', 'invoice'],
  proposesAddress: true,
  read({ bale_id, sku_list_json }, viewer) {
    const bale = bales.find(({ id }) => id === Number(bale_id))
    if (bale?.status !== 1) throw new Refusal(bale?.status === 0 ? '活动未开始' : '该活动已关闭')
    const chosen = readAs(sku_list_json, [{ sku_id: 0, num: 0 }]).map(({ sku_id, num }) => {
      const sku = skuOf(sku_id)
      if (!sku || !bale.skus.includes(sku)) throw new Refusal('该规格未参与打包一口价活动')
      checkGoods(sku, viewer)
      return { sku, num: readNum(String(num)) }
    })
    const count = sum(chosen.map(({ num }) => num))
    // `!count` is needed because 0 is a multiple of any number, so an empty choice would pass the
    // second test.
    if (!count || count % bale.num) throw new Refusal(`请任选${bale.num}件或其倍数`)
    const weights = chosen.map(({ sku, num }) => sku.price * num)
    const amounts = share((bale.price * count) / bale.num, weights)
    return {
      lines: chosen.map(({ sku, num }, index) => {
        // The exact amount goes along with the rounded unit price, which may not multiply back to
        // it: 1000 for 3 units gives 333 each, or 999.
        const amount = amounts[index] ?? 0
        return promotedLine(sku, Math.round(amount / num), num, { amount })
      }),
      promotion: { type: 'bale', name: '打包一口价' },
      terms: { bale_info: { price: formatCents(bale.price), num: bale.num } },
    }
  },
})
