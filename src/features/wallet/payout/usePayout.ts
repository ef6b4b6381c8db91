import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { useFinish } from '@/platform/screens'
import { stored } from '@/platform/storage'
import { wait } from '@/platform/wait'
import type { Reply } from '@/services/endpoint'
import { toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { reasonOf } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { loginTime } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import type { Load } from '@/ui/states/useLoad'
import type { BankAccount, TransferFields } from './contract'

/** Why an amount can't be withdrawn; absent when it can. */
export function amountFault(
  amount: string,
  { most, least }: { most: string | number; least: string | number },
): string | undefined {
  const cents = toCents(amount)
  if (!cents) return '请输入提现金额'
  if (cents > (toCents(most) || 0)) return '提现金额超出可提现金额'
  if (cents < toCents(least)) return '提现金额小于最低提现金额'
  return undefined
}

/** The account as an application names it. */
export const transferTo = (account: BankAccount): TransferFields => ({
  transfer_type: account.withdraw_type,
  realname: account.realname,
  mobile: account.mobile,
  bank_name: account.branch_bank_name,
  account_number: account.bank_account,
})

type Outcome = Pick<Reply, 'code' | 'message' | 'lost'>

const refusal = (message: string): Outcome => ({ code: -1, message, lost: false })

interface Payout {
  /** The account that the money goes to, from `useReceivingAccount`. */
  receiving?: Load<{ account?: BankAccount }>
  /** Asks for what the user has got, and applied for besides. Without `sums` the shop hasn't told. */
  applied: () => Promise<{ message: string; sums?: readonly string[] }>
  /** Says why nothing can be applied for yet, or gives what sends the application. */
  prepare: () => string | (() => Promise<Reply>)
  /** `code` 0 or more unless given. */
  succeeded?: (reply: Pick<Reply, 'code'>) => boolean
  /** Called when the shop has refused the application. */
  refused?: () => void
  /** The screen that takes the place of this one afterwards. */
  next: string
  /** How long the success is shown before, in milliseconds. */
  pause?: number
}

/**
 * The last application, until it is answered: when it was sent, in milliseconds, for which `next`, in which login, and how
 * many cents were applied for before. The browser may load the app anew meanwhile.
 */
const unanswered = stored('payout', { time: 0, next: '', login: 0, before: 0 })

/** Milliseconds after which a new start of the app doesn't look for it any more. */
const longest = 10 * 60_000

/** Applies for a payout, once at a time and never twice: the sum of all applications tells whether one has arrived. */
export function usePayout({
  receiving,
  applied,
  prepare,
  succeeded = ({ code }) => code >= 0,
  refused,
  next,
  pause = 1500,
}: Payout) {
  const finish = useFinish()

  /** How much was applied for before the application that has got no answer yet. */
  function sumBefore() {
    const last = unanswered.get()
    return last?.next === next && last.login === loginTime() ? last.before : Infinity
  }

  async function askSum() {
    const { message, sums } = await applied()
    const data = sums?.reduce((sum, amount) => sum + (toCents(amount) || 0), 0) ?? 0
    return { code: sums ? 0 : -1, message, data }
  }

  async function submit(): Promise<Outcome> {
    const send = prepare()
    if (typeof send === 'string') return refusal(send)
    const account = JSON.stringify(receiving?.data)
    const [known] = await Promise.all([askSum(), receiving?.load()])
    if (known.code < 0) return refusal(known.message)
    if (known.data > sumBefore()) return { code: 0, message: '', lost: false }
    if (receiving?.busy || receiving?.failure !== undefined) return refusal('提现账户加载失败，请稍后重试')
    if (account !== JSON.stringify(receiving?.data)) return refusal('提现账户已变更，请确认后重新提交')
    unanswered.set({ time: Date.now(), next, login: loginTime(), before: known.data })
    const reply = await send()
    if (reply.lost) return reply
    unanswered.remove()
    if (!succeeded(reply)) refused?.()
    return reply
  }

  const submitOnce = sendOnce(submit, { ask: askSum, isDone: (sum) => sum > sumBefore() })

  async function succeed() {
    unanswered.remove()
    showToast({ title: '提现申请成功', mask: true }, pause)
    // Nothing more can be applied for meanwhile.
    await wait(pause)
    finish(() => redirectTo(next, {}, 'redirectTo'))
  }

  const { run: apply, busy } = useAction(async () => {
    showLoading({ title: '提现中', mask: true })
    const reply = await submitOnce().finally(hideLoading)
    if (!succeeded(reply)) return showToast({ title: reasonOf(reply) })
    await succeed()
  })

  async function findUnanswered() {
    const { code, data } = await askSum()
    if (code === 0 && data > sumBefore()) await succeed()
  }
  if (Date.now() - (unanswered.get()?.time ?? 0) > longest) unanswered.remove()
  else if (sumBefore() < Infinity) void findUnanswered()

  return { apply, busy }
}
