import { ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { formValidator, type Rule } from '@/services/formValidator'

/** Checks a form before it is sent. What is wrong is said in a toast, and stays written where it is wrong. */
export function useFormCheck() {
  const failure = ref<{ name: string; errorMsg: string }>()

  function verify<Record extends object>(record: Record, rules: readonly Rule<Record>[]): boolean {
    failure.value = rules.find((rule) => !formValidator.check(record, [rule]))
    if (failure.value) showToast({ title: failure.value.errorMsg })
    return !failure.value
  }

  /** What is wrong with a field; the name is the one its request uses. */
  const errorOf = (name: string) => (failure.value?.name === name ? failure.value.errorMsg : undefined)

  /** Marks a field, or with the name "form" the form as a whole, for a reason that no rule knows. */
  function mark(name: string, errorMsg: string) {
    failure.value = { name, errorMsg }
  }

  const clearErrors = () => {
    failure.value = undefined
  }

  return { verify, errorOf, mark, clearErrors }
}

export type Verify = ReturnType<typeof useFormCheck>['verify']
