import { ref, watch, type Ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import type { StepAction } from '@/ui/controls/quantity-stepper.vue'
import { changeQuantity, fitQuantity, type QuantityRules } from '../quantity'

/** The quantity that the user has chosen. While it is `shown`, it follows the rules, which may change. */
export function useQuantity(rules: Ref<QuantityRules>, shown: Ref<boolean>) {
  const number = ref(1)

  watch(
    rules,
    (current, before) => {
      if (!shown.value) return
      const isNewMultiple = current.minBuy > 1 && current.minBuy !== before.minBuy
      number.value = fitQuantity(isNewMultiple ? current.minBuy : number.value, current)
    },
    // At once, so that it doesn't undo what is chosen after a change.
    { flush: 'sync' },
  )

  function changeNum(action: StepAction, typed: number) {
    const { quantity, message = '' } = changeQuantity(action, typed, rules.value)
    number.value = quantity
    showToast({ title: message })
  }

  return { number, changeNum }
}
