import { nextTick, ref } from 'vue'
import type { ApiResponse } from '@/contract/endpoints'
import { showToast } from '@/platform/dialogs'
import { LostRequest } from '@/services/api'
import { formValidator, type Rule } from '@/services/formValidator'

/** The name of what concerns the form as a whole. */
const wholeForm = 'form'

/** Checks a form and sends it. What is wrong is told in a toast, and stays written where it is wrong. */
export function useFormCheck() {
  const failure = ref<{ name: string; errorMsg: string }>()

  /** What is wrong with a field, by the name that its request uses, or without a name with the whole form. */
  const errorOf = (name = wholeForm) => (failure.value?.name === name ? failure.value.errorMsg : undefined)

  const clearErrors = () => {
    failure.value = undefined
  }

  /** Says that a field is wrong, and takes the user there. */
  function refuse(name: string, errorMsg: string) {
    failure.value = { name, errorMsg }
    showToast({ title: errorMsg })
    void nextTick(() =>
      document.querySelector<HTMLElement>('.form-row--wrong :is(input, select, button)')?.focus(),
    )
  }

  /** Whether the record keeps all rules. */
  function verify<Record extends object>(record: Record, rules: readonly Rule<Record>[]): boolean {
    clearErrors()
    const broken = rules.find((rule) => !formValidator.check(record, [rule]))
    if (broken) refuse(broken.name, broken.errorMsg)
    return !broken
  }

  /**
   * The answer to the form, if the shop accepts it. A refusal is told in a toast and stays written on the form; that no
   * answer came is only written there.
   */
  async function accepted<Reply extends ApiResponse>(sent: Promise<Reply>): Promise<Reply | undefined> {
    clearErrors()
    const lost = '网络异常，请稍后重试'
    try {
      const reply = await sent
      if (reply.code >= 0) return reply
      const errorMsg = reply.message || lost
      failure.value = { name: wholeForm, errorMsg }
      showToast({ title: errorMsg })
    } catch (error) {
      if (error instanceof LostRequest) failure.value = { name: wholeForm, errorMsg: lost }
    }
    return undefined
  }

  return { errorOf, clearErrors, refuse, verify, accepted }
}

export type Verify = ReturnType<typeof useFormCheck>['verify']
