import { computed, watch } from 'vue'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { settlementTypes } from './contract'
import type { useProposal } from './useProposal'

/** Settled in the app, unless the shop offers other ways. */
export const usualSettlement = { settle_type_id: 1, is_pay: 1 }

/** The ways to settle an order: the one that the customer has chosen, or else the first. */
export function useSettlement({
  proposal,
  choices,
  chosen,
  isOrdered,
  set,
}: Pick<ReturnType<typeof useProposal>, 'proposal' | 'choices' | 'chosen' | 'isOrdered' | 'set'>) {
  const types = useLoad(() => request(settlementTypes))
  const items = computed(() => types.data ?? [])

  /** What he has chosen only counts while he sees it, but isn't forgotten. */
  function settle() {
    if (isOrdered.value) return
    const type = items.value.find(({ id }) => id === chosen().settle_type_id) ?? items.value[0]
    const settlement = type ? { settle_type_id: type.id, is_pay: type.is_pay } : usualSettlement
    choices.value = { ...choices.value, ...settlement }
  }
  watch([proposal, items], settle)

  function choose(settle_type_id: number) {
    set({ settle_type_id })
    settle()
  }

  /** What the customer needs to know for a settlement outside of the app. */
  const businessInfo = computed(() => {
    const type = items.value.find(({ id }) => id === choices.value.settle_type_id)
    return type && type.id !== 1 ? Object.values(type.json_data ?? {}).map(String) : []
  })
  return { items, businessInfo, choose }
}
