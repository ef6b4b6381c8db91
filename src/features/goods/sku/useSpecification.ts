import { computed, ref } from 'vue'
import { newestOnly } from '@/platform/newest'
import { topScreen, useScreen } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import type { SpecificationValue } from '../contract'
import { distributionDetail, goodsInfo } from '../detailContract'
import { promotionOf, type PromotionReload, type SkuGoods, type SkuMode } from './modes'
import { leavePromotion, openPresale } from './otherScreens'
import { ordinary, prepareSku } from './prepareSku'

/** What a distributor earns with the goods. */
export type Commission = NonNullable<(typeof distributionDetail)['data']>

interface Events {
  refresh: (goods: SkuGoods) => void
  /** For goods outside of promotions; the commission may follow later. */
  changed: (sku_id: number) => void
  commission: (commission: Commission) => void
}

/** Lets the user change the specification of the goods on the screen. The newest choice wins. */
export function useSpecification(goods: () => SkuGoods, mode: () => SkuMode, events: Events) {
  const screen = useScreen()
  const begin = newestOnly()
  /** The choice whose record is on its way. */
  const awaited = ref<SpecificationValue>()

  const skuId = computed(() => awaited.value?.sku_id ?? goods().sku_id)

  const isSelected = ({ sku_id, spec_id, selected }: SpecificationValue) =>
    sku_id === skuId.value || (selected && spec_id !== awaited.value?.spec_id)

  async function choose(value: SpecificationValue) {
    const isNewest = begin()
    awaited.value = value
    const promotion = promotionOf(goods(), mode())?.reload
    const commission = promotion ? undefined : request(distributionDetail, { sku_id: value.sku_id })
    const reply = await load(value.sku_id, promotion)
    if (!isNewest()) return
    awaited.value = undefined
    refused(reply)
    if (reply.lost || topScreen.value.id !== screen.id) return
    const { data: sku, timestamp } = reply
    if (!sku?.sku_id) {
      return redirectTo(promotion?.fallback ?? entryRoute, { sku_id: value.sku_id }, 'redirectTo')
    }
    show({ ...goods(), ...sku }, timestamp, promotion)
    const { code, data } = (await commission) ?? {}
    if (isNewest() && code === 0 && data) events.commission(data)
  }

  /** The shop may name another specification to load instead. */
  async function load(sku_id: number, promotion?: PromotionReload) {
    if (!promotion) return request(goodsInfo, { sku_id })
    const reply = await request(promotion.endpoint, { ...promotion.fields(goods()), sku_id })
    const { data } = reply
    if (data?.type === 'again' && data.sku_id && data.sku_id !== sku_id) return load(data.sku_id, promotion)
    return { ...reply, data: data?.goods_sku_detail ?? data }
  }

  function show(changed: SkuGoods, timestamp: number, promotion?: PromotionReload) {
    const stock = promotion?.stock?.(changed) ?? changed.stock
    const data = { goods_sku_detail: { ...changed, stock } }
    const sku = prepareSku({ data, timestamp }, promotion ?? ordinary)
    if (!sku) return
    const { sku_id, end_time, endsAt } = sku
    if (!promotion && sku.promotion_type === 'presale') return openPresale(sku)
    events.refresh(sku)
    if (!promotion) events.changed(sku_id)
    else if (end_time && !endsAt) leavePromotion(sku_id, '活动已结束', screen)
  }

  return { skuId, isLoading: computed(() => Boolean(awaited.value)), isSelected, choose }
}
