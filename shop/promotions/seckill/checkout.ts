import { seckillOrder } from '../../../src/features/promotions/seckill/contract.ts'
import { skuOf } from '../../catalogue/catalogue.ts'
import { slotAt, slotHours } from '../../catalogue/offers/periods.ts'
import { promotedLine } from '../../checkout/basket.ts'
import { checkoutKind, readNum } from '../../checkout/kind.ts'
import { checkGoods } from '../../goods/purchase.ts'
import { specialFor } from '../../goods/viewer.ts'
import { Refusal } from '../../refusal.ts'

/** A goods item takes part in one flash sale at a time, so its own id names that. */
export const seckillCheckout = checkoutKind({
  endpoints: seckillOrder,
  allows: ['invoice', 'form'],
  read({ seckill_id, sku_id, num: text }, viewer) {
    const sku = skuOf(sku_id)
    const sale = sku && specialFor(sku.goods, viewer)
    if (sku?.goods.goods_id !== Number(seckill_id) || sale?.kind !== 'seckill')
      throw new Refusal('活动已结束')
    checkGoods(sku, viewer)
    const num = readNum(text)
    const { unit } = sku.goods
    if (sale.isUsedUp) throw new Refusal('您已达到该商品的限购数量')
    if (sale.limit && num > sale.limit) throw new Refusal(`该商品最多还可购买${sale.limit}${unit}`)
    const hour = String(slotAt(viewer.now) * slotHours).padStart(2, '0')
    return {
      lines: [promotedLine(sku, Math.round(sku.price * sale.rate), num, { offer: 'seckill' })],
      promotion: { type: 'seckill', name: '限时秒杀' },
      terms: { seckill_info: { seckill_name: `${hour}:00 场` } },
    }
  },
})
