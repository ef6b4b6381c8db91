/*
 * Loads the specification that the user chose and brings it to the screen through the events.
 * useSpecificationChoice decides what to load and calls load, which asks requestSku and hands the
 * merged goods to show. The record's specification groups go back to the choice, which uses them
 * to follow a value still waiting in another group. Goods without a record, presales and
 * promotions that are over lead to other screens instead.
 */
import { isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { leaveTo } from '@/services/navigation'
import { request, toastIfFailed } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { distributionDetail } from '../detailContract'
import type { PromotionReload, SkuRecord } from './modes'
import { leavePromotion, openPresale } from './otherScreens'
import { ordinary, prepareSku, type PreparedSku } from './prepareSku'
import { requestSku } from './requestSku'
import { useSpecificationChoice } from './useSpecificationChoice'

/** What a distributor earns with the goods. */
export type Commission = NonNullable<(typeof distributionDetail)['data']>

interface Events<Sku extends SkuRecord> {
  refresh: (goods: PreparedSku<Sku>) => void
  /** For goods outside of promotions; the commission may follow later. */
  changed: (sku_id: number) => void
  commission: (commission: Commission) => void
}

/** Lets the user change the specification of the goods on the screen. */
export function useSpecification<Sku extends SkuRecord>(
  goods: () => PreparedSku<Sku>,
  promotionNow: () => PromotionReload<Sku> | undefined,
  events: Events<Sku>,
) {
  const screen = useScreen()
  const ifStillHere = useStillHere()
  const choice = useSpecificationChoice(goods, load)

  async function load(sku_id: number, isNewest: () => boolean) {
    const promotion = promotionNow()
    // Sent alongside the specification, so that neither waits for the other.
    const commission = promotion ? undefined : request(distributionDetail, { sku_id })
    const reply = await requestSku(goods(), sku_id, promotion)
    // Checked before the toast, so that the failure of an overtaken request stays silent.
    if (!isNewest()) return undefined
    if (toastIfFailed(reply) || !isOnTop(screen)) return undefined
    const { data: sku, timestamp } = reply
    if (!sku) {
      ifStillHere(() => leaveTo(promotion?.fallback ?? entryRoute, { sku_id }))
      return undefined
    }
    // Fields that the reply lacks keep their value from the goods on the screen.
    show({ ...goods(), ...sku }, timestamp, promotion)
    void commission?.then(({ code, data }) => {
      // Asked again, since another choice may have begun before the commission arrived.
      if (isNewest() && code >= 0 && data) events.commission(data)
    })
    return { goods_spec_format: sku.goods_spec_format }
  }

  function show(changed: PreparedSku<Sku>, timestamp: number, promotion?: PromotionReload<Sku>) {
    const sku = prepareSku({ data: { goods_sku_detail: changed }, timestamp }, promotion ?? ordinary)
    if (!sku) return
    const { sku_id, end_time, endsAt } = sku
    if (!promotion && sku.promotion_type === 'presale') return ifStillHere(() => openPresale(sku))
    events.refresh(sku)
    // Without an end_time the promotion has no end, so a missing endsAt alone doesn't mean that it
    // is over.
    if (!promotion) events.changed(sku_id)
    else if (end_time && !endsAt) leavePromotion(sku_id, '活动已结束', ifStillHere)
  }

  return choice
}
