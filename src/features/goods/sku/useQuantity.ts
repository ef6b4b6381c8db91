import { ref, watch, type Ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import type { StepAction } from '@/ui/controls/quantity-stepper.vue'
import { changeQuantity, fitQuantity, type QuantityRules } from '../quantity'

/** The quantity, kept within rules that may change. `wanted` is what the user last set, whatever the rules did to it later. */
export function useQuantity(rules: Ref<QuantityRules>) {
  const number = ref(1)
  let wanted = 1

  watch(
    rules,
    (current, before) => {
      const isNewMultiple = current.minBuy > 1 && current.minBuy !== before?.minBuy
      number.value = fitQuantity(isNewMultiple ? current.minBuy : number.value, current)
    },
    // At once, as a later run would undo a number that is set right after a change.
    { immediate: true, flush: 'sync' },
  )

  function changeNum(action: StepAction, typed: number) {
    const { quantity, message = '' } = changeQuantity(action, typed, rules.value)
    number.value = wanted = quantity
    showToast({ title: message })
  }

  return { number, wanted: () => wanted, changeNum }
}
