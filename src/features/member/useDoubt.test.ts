/*
 * Follows an unsettled request through `findOut`: the user is told that nobody knows its outcome
 * and either opens the records or declines. Each case then checks the result, the screen on top
 * and whether the decision is left to the user.
 */
import { h } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { beginLogin, endLogin } from '@/services/session'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import type { Unfound } from './doubts'
import { useDoubt } from './useDoubt'

const path = '/otherpages/member/apply_withdrawal/apply_withdrawal'
const records = '/otherpages/member/withdrawal/withdrawal'

// Declining makes the difference: 'untellable' is final, so a new request is allowed even then,
// while 'silent' allows it only after the records were opened.
test.each<[Unfound, boolean, boolean, string]>([
  ['untellable', true, true, records],
  ['untellable', false, true, path],
  ['silent', true, true, records],
  ['silent', false, false, path],
])(
  'if the shop is %s and the member looks at the records (%s), a new request may be sent: %s',
  async (found, looks, isLeft, shown) => {
    let doubt: ReturnType<typeof useDoubt<{ id: number }, object>> | undefined
    const Payout = {
      setup() {
        const question = { kind: 'test', about: { id: 0 }, ask: async () => found }
        doubt = useDoubt(question, { name: '提现', records: () => records })
        return () => h('p')
      },
    }
    openScreen(Payout, path, { 'member/info': { member_id: 7 } })
    beginLogin('token')
    onTestFinished(() => {
      doubt?.forget()
      endLogin()
    })
    // Without a kept doubt, `findOut` would return 'nothing' and show no dialog.
    doubt?.keep({ id: 5 })
    // It can't be awaited here, because it resolves only after the dialog has been answered below.
    const first = doubt?.findOut()
    const question = await nextQuestion()
    expect(question?.title).toBe('暂时无法确认提现是否已提交')
    question?.answer(looks)
    expect(await first).toBe(found)
    expect(topScreen.value.path).toBe(shown)
    expect(doubt?.isLeftToUser()).toBe(isLeft)
  },
)
