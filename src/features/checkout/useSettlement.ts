import { computed } from 'vue'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { settlementTypes } from './contract'

/** The ways to settle an order: the one that the customer wishes, or else the first. Only what he sees counts. */
export function useSettlement(isShown: () => boolean, wished: () => number | undefined) {
  const types = useLoad(() => request(settlementTypes))
  /** Absent until the shop has told whether there are any: their place is kept. */
  const items = computed(() => (isShown() && types.failure === undefined ? types.data : []))
  const type = computed(() => items.value?.find(({ id }) => id === wished()) ?? items.value?.[0])

  /** Settled in the app, unless the shop offers other ways. */
  const settlement = computed(() => ({
    settle_type_id: type.value?.id ?? 1,
    is_pay: type.value?.is_pay ?? 1,
  }))

  /** What the customer needs to know for a settlement outside of the app. */
  const businessInfo = computed(() =>
    type.value && type.value.id !== 1 ? Object.values(type.value.json_data ?? {}).map(String) : [],
  )
  return { items, settlement, businessInfo }
}
