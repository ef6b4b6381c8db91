import { nextTick, ref } from 'vue'
import type { ApiResponse } from '@/services/endpoint'
import { showToast } from '@/platform/dialogs'
import { answered, LostRequest, lostText } from '@/services/request'
import { formValidator, type Rule } from './formValidator'

/** The `name` of an error that concerns the whole form. */
const wholeForm = 'form'

/** Checks and sends a form. Errors are told in a toast and stay visible at their field. */
export function useFormCheck() {
  const failure = ref<{ name: string; errorMsg: string }>()

  /** The error of a field, by its name in the request; without a name that of the whole form. */
  const errorOf = (name = wholeForm) => (failure.value?.name === name ? failure.value.errorMsg : undefined)

  const clearErrors = () => {
    failure.value = undefined
  }

  /** Sets the error of the whole form; a lost request unless given. */
  function note(errorMsg = '') {
    failure.value = { name: wholeForm, errorMsg: errorMsg || lostText }
  }

  /** Reports a wrong field and focuses it. */
  function refuse(name: string, errorMsg: string) {
    failure.value = { name, errorMsg }
    showToast({ title: errorMsg })
    void nextTick(() =>
      document.querySelector<HTMLElement>('.form-row--wrong :is(input, select, button)')?.focus(),
    )
  }

  function verify<Record extends object>(record: Record, rules: readonly Rule<Record>[]): boolean {
    clearErrors()
    const broken = rules.find((rule) => !formValidator.check(record, [rule]))
    if (broken) refuse(broken.name, broken.errorMsg)
    return !broken
  }

  /** Awaits the answer. A lost request becomes the form's error. */
  async function answer<Reply extends ApiResponse>(sent: Promise<Reply>): Promise<Reply | undefined> {
    clearErrors()
    try {
      return await answered(sent)
    } catch (error) {
      if (error instanceof LostRequest) note()
      return undefined
    }
  }

  /** The same, and a refusal also becomes the form's error. */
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
