/*
 * Answers with a single bale offer and the goods and sizes that take part, or with null when the
 * id matches none.
 */
import { baleDetail } from '../../../src/features/promotions/bale/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { periodOf } from '../../catalogue/offers/offer.ts'
import { pictureOf } from '../../goods/description.ts'
import { ok, on } from '../../protocol.ts'
import { bales } from './offers.ts'

export const baleRoute = on(baleDetail, ({ fields }) => {
  const bale = bales.find(({ id }) => id === Number(fields.bale_id))
  if (!bale) return ok(null)
  // The status isn't checked but sent along, so offers that have not begun or are closed get an
  // answer too.
  const { status, price, num, goods, skus } = bale
  return ok({
    status,
    price: formatCents(price),
    num,
    end_time: periodOf(bale, Date.now() / 1000).end,
    goods_ids: goods.map(({ goods_id }) => goods_id).join(','),
    sku_ids: skus.map(({ sku_id }) => sku_id).join(','),
    sku_image: skus[0] && pictureOf(skus[0]),
  })
})
