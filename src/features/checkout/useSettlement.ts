import { computed, watch } from 'vue'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { settlementTypes } from './contract'
import type { useProposal } from './useProposal'

/** Settled in the app, unless the shop says otherwise. */
const usual = { settle_type_id: 1, is_pay: 1 }

/** The ways to settle an order: the one that the customer has chosen, or else the first. */
export function useSettlement({
  proposal,
  choices,
  chosen,
  set,
}: Pick<ReturnType<typeof useProposal>, 'proposal' | 'choices' | 'chosen' | 'set'>) {
  const types = useLoad(() => request(settlementTypes), { succeeded: ({ code }) => code === 0 })

  function choose(id?: number) {
    if (!proposal.value || !types.data) return
    const type = types.data.find((offered) => offered.id === id) ?? types.data[0]
    set(type ? { settle_type_id: type.id, is_pay: type.is_pay } : usual)
  }
  watch([proposal, () => types.data], () => choose(chosen().settle_type_id))

  const items = computed(() => types.data ?? [])
  /** What the customer needs to know for a settlement outside of the app. */
  const businessInfo = computed(() => {
    const type = items.value.find(({ id }) => id === choices.value.settle_type_id)
    return type && type.id !== 1 ? Object.values(type.json_data ?? {}).map(String) : []
  })
  return { items, businessInfo, choose }
}
