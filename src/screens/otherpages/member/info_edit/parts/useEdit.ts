import type { MemberInfo } from '@/features/member/contract'
import { requestMember } from '@/features/member/memberRecord'
import { showToast } from '@/platform/dialogs'
import { useFinish } from '@/platform/screens'
import { goBack } from '@/services/navigation'
import { useAction } from '@/ui/form/useAction'
import { useFormCheck } from '@/ui/form/useFormCheck'

interface Answer {
  code: number
  message: string
  lost: boolean
}

interface EditOptions {
  /** Whether the member's record has what was sent. Asked if the answer gets lost. */
  isSaved?: (member: MemberInfo) => boolean
  saved?: () => void
  failed?: () => void
  /** Leaves the screen afterwards. By default, it goes back. */
  leave?: () => void
}

/** Saves a form that changes one field. `send` sends it when it is complete. The form shows a refusal. */
export function useEdit(
  send: () => Promise<Answer> | undefined,
  { isSaved, saved, failed, leave = () => goBack('/otherpages/member/info/info') }: EditOptions = {},
) {
  const finish = useFinish()
  const form = useFormCheck()

  /** After a lost answer, checks what was saved. The shop would refuse a second try, such as with a number that is bound now. */
  async function settled(sent: Promise<Answer>): Promise<Answer> {
    const reply = await sent
    if (!reply.lost || !isSaved) return reply
    const { code, data } = await requestMember()
    return code >= 0 && data && isSaved(data) ? { ...reply, code } : reply
  }

  const { run: save, busy } = useAction(async () => {
    const sent = send()
    if (!sent) return
    if (!(await form.accepted(settled(sent)))) return failed?.()
    showToast({ title: '修改成功' })
    saved?.()
    finish(leave)
  })

  return { form, save, busy }
}
