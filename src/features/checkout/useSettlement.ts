import { computed } from 'vue'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { linesOf, settlementTypes } from './contract'

/** The ways to settle an order. Of those that the customer sees, the wished one is used, or the first. */
export function useSettlement(isShown: () => boolean, wished: () => number | undefined) {
  const types = useLoad(() => request(settlementTypes))
  const offered = computed(() => (types.failure === undefined ? types.data : []))
  /** Absent until the shop has answered: meanwhile the screen keeps a place for them. */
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
