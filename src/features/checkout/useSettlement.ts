import { computed } from 'vue'
import { onShow } from '@/platform/screens'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { settlementTypes, type OrderCreateData } from './contract'

/** Settled in the app, unless the shop says otherwise. */
const usual = { settle_type_id: 1, is_pay: 1 }

/**
 * The ways to settle an order. `set` writes the chosen one into the order, the first one until the customer has
 * chosen.
 */
export function useSettlement(
  chosen: () => OrderCreateData,
  set: (changes: Pick<OrderCreateData, 'settle_type_id' | 'is_pay'>) => void,
) {
  let wanted: number | undefined

  function settle() {
    const type = types.data?.find(({ id }) => id === wanted) ?? types.data?.[0]
    set(type ? { settle_type_id: type.id, is_pay: type.is_pay } : usual)
  }
  function choose(id: number) {
    wanted = id
    settle()
  }
  const types = useLoad(() => request(settlementTypes), {
    succeeded: ({ code }) => code === 0,
    loaded: settle,
  })
  onShow(() => {
    if (wanted === undefined) set(usual)
  })

  const items = computed(() => types.data ?? [])
  /** What the customer needs to know for a settlement outside of the app. */
  const businessInfo = computed(() => {
    const type = items.value.find(({ id }) => id === chosen().settle_type_id)
    return type && type.id !== 1 ? Object.values(type.json_data ?? {}).map(String) : []
  })
  return { items, businessInfo, choose }
}
