import { showToast } from '@/platform/dialogs'
import { topScreen, useScreen } from '@/platform/screens'
import { goBack } from '@/services/navigation'
import { useAction } from '@/ui/form/useAction'
import { useFormCheck } from '@/ui/form/useFormCheck'

interface Answer {
  code: number
  message: string
}

interface EditOptions {
  saved?: () => void
  failed?: () => void
  /** Where the user gets afterwards; back to where he came from unless given. */
  leave?: () => void
}

/** Saves a form that changes one field. `send` sends it when it is complete. A refusal stands in the form. */
export function useEdit(
  send: () => Promise<Answer> | undefined,
  { saved, failed, leave = () => goBack('/otherpages/member/info/info') }: EditOptions = {},
) {
  const screen = useScreen()
  const form = useFormCheck()

  const { run: save, busy } = useAction(async () => {
    const sent = send()
    const reply = sent && (await form.accepted(sent))
    if (reply?.code === 0) {
      showToast({ title: '修改成功' })
      saved?.()
      if (topScreen.value === screen) leave()
    } else if (sent) {
      if (reply) form.note(reply.message)
      failed?.()
    }
  })

  return { form, save, busy }
}
