/*
 * Checks out `num` copies of one package. The goods lines come from `packageLines`, while the
 * package itself and its totals are passed on beside them.
 */
import { bundlingOrder } from '../../../src/features/promotions/bundling/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { packages, pricesOf } from '../../catalogue/offers/bundlings.ts'
import { packageLines } from '../../checkout/basket.ts'
import { checkoutKind, readNum } from '../../checkout/kind.ts'
import { Refusal } from '../../refusal.ts'

export const bundlingCheckout = checkoutKind({
  endpoints: bundlingOrder,
  allows: ['coupons', 'invoice'],
  read({ bl_id, num: text }, viewer) {
    const pack = packages.find((each) => each.bl_id === Number(bl_id))
    if (!pack) throw new Refusal('该套餐已下架')
    const num = readNum(text)
    // Both prices are for one package, hence the multiplication below: 2 packages at 4500 instead
    // of 5000 come to 9000 instead of 10000.
    const { full, reduced } = pricesOf(pack)
    return {
      lines: packageLines({ pack, num }, viewer),
      packages: [{ pack, num }],
      promotion: { type: 'bundling', name: '组合套餐' },
      terms: {
        bunding_info: {
          bl_name: pack.name,
          goods_money: formatCents(full * num),
          bl_price: formatCents(reduced * num),
        },
      },
    }
  },
})
