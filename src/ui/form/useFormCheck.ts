import { inject, nextTick, provide, ref, type InjectionKey } from 'vue'
import { refusalWords } from '@/assumed'
import { showToast } from '@/platform/dialogs'
import { formValidator, type Rule } from './formValidator'

interface FormErrors {
  /** The error of the field with this name in the request; without a name, the error of the whole form. */
  errorOf: (name?: string) => string | undefined
  /** The user has changed the field. */
  clearError: (name?: string) => void
}

const formErrors: InjectionKey<FormErrors> = Symbol('form errors')

/** The errors of the surrounding form. */
export const useFormErrors = () => inject(formErrors, undefined)

/** The `name` of an error that concerns the whole form. */
const wholeForm = 'form'

/** Refusals name no field, but their message shows when a code is wrong. */
const fieldOf = (message: string) =>
  refusalWords.code.test(message) ? 'code' : refusalWords.captcha.test(message) ? 'captcha_code' : wholeForm

/**
 * Checks and sends a form. All errors show at once, each at its field: a `form-row` shows the one for its `name` until the
 * user changes the field.
 */
export function useFormCheck() {
  const errors = ref<Partial<Record<string, string>>>({})

  const errorOf = (name = wholeForm) => errors.value[name]

  const clearErrors = () => {
    errors.value = {}
  }

  function clearError(name = wholeForm) {
    errors.value = { ...errors.value, [name]: undefined, [wholeForm]: undefined }
  }

  provide(formErrors, { errorOf, clearError })

  /** Brings the first wrong field into view. A message that no field shows becomes a toast. */
  async function showFirst(errorMsg: string) {
    await nextTick()
    const row = document.querySelector('.form-row--wrong')
    if (!row) return showToast({ title: errorMsg })
    row.scrollIntoView({ block: 'center' })
    // While the form is busy, its rows are inert. iPhones only open the keyboard if the focus moves during the tap.
    row.closest('[inert]')?.removeAttribute('inert')
    row.querySelector<HTMLElement>('input, select, textarea, button')?.focus({ preventScroll: true })
  }

  /** Sets the error of the whole form. */
  function note(errorMsg: string) {
    errors.value = { [wholeForm]: errorMsg }
  }

  /** Shows errors at their fields, the first one of each. Returns whether there were none. */
  function report(wrong: readonly { name: string; errorMsg: string }[]): boolean {
    errors.value = Object.fromEntries([...wrong].reverse().map(({ name, errorMsg }) => [name, errorMsg]))
    const [first] = wrong
    if (first) void showFirst(first.errorMsg)
    return !first
  }

  const refuse = (name: string, errorMsg: string) => report([{ name, errorMsg }])

  const verify = <Record extends object>(record: Record, rules: readonly Rule<Record>[]): boolean =>
    report(rules.filter((rule) => !formValidator.check(record, [rule])))

  /** Awaits the answer. A refused or lost request becomes an error of the form, a wrong code an error of its field. */
  async function accepted<Answer extends { code: number; message: string }>(
    sent: Promise<Answer>,
  ): Promise<Answer | undefined> {
    clearErrors()
    const reply = await sent
    if (reply.code >= 0) return reply
    const name = fieldOf(reply.message)
    if (name === wholeForm) note(reply.message)
    else refuse(name, reply.message)
    return undefined
  }

  return { errorOf, clearErrors, clearError, note, report, refuse, verify, accepted }
}

/** What requesting a code for a form needs of the form's check. */
export type FormCheck = Pick<ReturnType<typeof useFormCheck>, 'verify' | 'accepted'>
