import { nextTick, ref } from 'vue'
import type { ApiResponse } from '@/contract/endpoints'
import { showToast } from '@/platform/dialogs'
import { LostRequest, lostText } from '@/services/api'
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

  /** Writes on the form what is wrong with all of it; unless told otherwise, that no answer came. */
  function note(errorMsg = '') {
    failure.value = { name: wholeForm, errorMsg: errorMsg || lostText }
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

  /** The shop's answer to the form. That none came is written on the form. */
  async function answer<Reply>(sent: Promise<Reply>): Promise<Reply | undefined> {
    clearErrors()
    try {
      return await sent
    } catch (error) {
      if (error instanceof LostRequest) note()
      return undefined
    }
  }

  /** The same if the shop accepts the form. A refusal is told in a toast and stays written on the form. */
  async function accepted<Reply extends ApiResponse>(sent: Promise<Reply>): Promise<Reply | undefined> {
    const reply = await answer(sent)
    if (!reply || reply.code >= 0) return reply
    note(reply.message)
    showToast({ title: reply.message })
    return undefined
  }

  return { errorOf, clearErrors, note, refuse, verify, answer, accepted }
}

export type Verify = ReturnType<typeof useFormCheck>['verify']
