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
  /** Whether the member has what was sent, for when the answer gets lost. */
  isSaved?: (member: MemberInfo) => boolean
  saved?: () => void
  failed?: () => void
  /** Where the user gets afterwards; back to where he came from unless given. */
  leave?: () => void
}

/** Saves a form that changes one field. `send` sends it when it is complete. A refusal stands in the form. */
export function useEdit(
  send: () => Promise<Answer> | undefined,
  { isSaved, saved, failed, leave = () => goBack('/otherpages/member/info/info') }: EditOptions = {},
) {
  const finish = useFinish()
  const form = useFormCheck()

  /** The shop would refuse what it has got already, such as a number that is bound now. */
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
