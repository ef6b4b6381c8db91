import { computed } from 'vue'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { linesOf, settlementTypes } from './contract'

/** The ways to settle an order: the one that the customer wishes, or else the first. Only what he sees counts. */
export function useSettlement(isShown: () => boolean, wished: () => number | undefined) {
  const types = useLoad(() => request(settlementTypes))
  const offered = computed(() => (types.failure === undefined ? types.data : []))
  /** Absent until the shop has told whether there are any: their place is kept. */
  const items = computed(() => (isShown() ? offered.value : []))
  const type = computed(() => items.value?.find(({ id }) => id === wished()) ?? items.value?.[0])

  /** Settled in the app, unless the customer sees other ways. */
  const settlement = computed(() => {
    const { id = 1, is_pay = 1 } = type.value ?? offered.value?.find((each) => each.is_pay === 1) ?? {}
    return { settle_type_id: id, is_pay }
  })

  /** What the customer needs to know for a settlement outside of the app. */
  const businessInfo = computed(() => (type.value && type.value.id !== 1 ? linesOf(type.value) : []))
  return { items, settlement, businessInfo }
}
