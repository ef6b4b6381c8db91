import { seckillOrder } from '../../../src/features/promotions/seckill/contract.ts'
import { skuOf } from '../../catalogue/catalogue.ts'
import { slotAt, slotHours } from '../../catalogue/offers/periods.ts'
import { promotedLine } from '../../checkout/basket.ts'
import { checkoutKind, readNum } from '../../checkout/kind.ts'
import { currentPrice } from '../../goods/pricing.ts'
import { checkGoods } from '../../goods/purchase.ts'
import { specialFor, termsOf } from '../../goods/viewer.ts'
import { Refusal } from '../../refusal.ts'

/** A goods item is in only one flash sale at a time, so the sale is known by the id of the goods. */
export const seckillCheckout = checkoutKind({
  endpoints: seckillOrder,
  allows: ['invoice', 'form'],
  read({ seckill_id, sku_id, num: text }, viewer) {
    const sku = skuOf(sku_id)
    const isOn = sku && specialFor(sku.goods, viewer)?.kind === 'seckill'
    if (!isOn || sku.goods.goods_id !== Number(seckill_id)) throw new Refusal('活动已结束')
    checkGoods(sku, viewer)
    const num = readNum(text)
    // A customer who has used up the limit of the sale pays the usual price.
    const terms = termsOf(sku, viewer)
    const { limit = 0 } = terms.special ?? {}
    if (limit && num > limit) throw new Refusal(`该商品最多还可购买${limit}${sku.goods.unit}`)
    const hour = String(slotAt(viewer.now) * slotHours).padStart(2, '0')
    return {
      lines: [promotedLine(sku, currentPrice(terms), num, { offer: terms.special?.kind })],
      promotion: { type: 'seckill', name: '限时秒杀' },
      terms: { seckill_info: { seckill_name: `${hour}:00 场` } },
    }
  },
})
