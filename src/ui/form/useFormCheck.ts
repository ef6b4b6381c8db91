import { nextTick, ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { formValidator, type Rule } from './formValidator'

/** The `name` of an error that concerns the whole form. */
const wholeForm = 'form'

/** Checks and sends a form. Errors stand at their fields, all at once. */
export function useFormCheck() {
  const errors = ref<Partial<Record<string, string>>>({})

  /** The error of a field, by its name in the request; without a name that of the whole form. */
  const errorOf = (name = wholeForm) => errors.value[name]

  const clearErrors = () => {
    errors.value = {}
  }

  /** Brings the first wrong field into view. A message that no field shows is told in a toast. */
  async function showFirst(errorMsg: string) {
    await nextTick()
    const row = document.querySelector('.form-row--wrong')
    if (!row) return showToast({ title: errorMsg })
    row.scrollIntoView({ block: 'center' })
    row.querySelector<HTMLElement>('input, select, textarea, button')?.focus({ preventScroll: true })
  }

  /** Sets the error of the whole form. */
  function note(errorMsg: string) {
    errors.value = { [wholeForm]: errorMsg }
  }

  /** Reports a wrong field. */
  function refuse(name: string, errorMsg: string) {
    errors.value = { [name]: errorMsg }
    void showFirst(errorMsg)
  }

  /** Each field keeps the message of the first rule that it breaks. */
  function verify<Record extends object>(record: Record, rules: readonly Rule<Record>[]): boolean {
    const broken = rules.filter((rule) => !formValidator.check(record, [rule]))
    errors.value = Object.fromEntries(broken.reverse().map(({ name, errorMsg }) => [name, errorMsg]))
    const first = broken.at(-1)
    if (first) void showFirst(first.errorMsg)
    return !first
  }

  /** Awaits the answer. A refused or lost request becomes the form's error. */
  async function accepted<Answer extends { code: number; message: string }>(
    sent: Promise<Answer>,
  ): Promise<Answer | undefined> {
    clearErrors()
    const reply = await sent
    if (reply.code >= 0) return reply
    if (reply.message) note(reply.message)
    return undefined
  }

  return { errorOf, clearErrors, note, refuse, verify, accepted }
}

export type Verify = ReturnType<typeof useFormCheck>['verify']
