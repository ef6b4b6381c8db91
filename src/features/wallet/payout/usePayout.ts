import { useDoubt } from '@/features/member/useDoubt'
import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { optional } from '@/platform/json'
import { isOnTop, useFinish, useScreen } from '@/platform/screens'
import { wait, within } from '@/platform/wait'
import type { Reply } from '@/services/endpoint'
import { toCents } from '@/services/money'
import { leaveTo } from '@/services/navigation'
import { toastIfFailed } from '@/services/request'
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

interface Payout<Application> {
  /** The account that the money goes to, from `useReceivingAccount`. */
  receiving?: Load<{ account?: BankAccount }>
  /** Asks for all that the user has applied for. */
  applied: () => Promise<Pick<Reply<Application[] | undefined>, 'data'>>
  /** Tells the applications apart: by their numbers, or where the shop gives none, by their times. */
  mark: (application: Application) => string | number
  /** Says why nothing can be applied for yet, or gives what sends the application. */
  prepare: () => string | (() => Promise<Reply>)
  /** Called when the shop has refused the application: what can be paid out may have changed. */
  reload?: () => void
  /** The screen that lists the applications. */
  records: string
  /** The screen that takes the place of this one afterwards; `records` unless given. */
  next?: string
  /** How long the success is shown before, in milliseconds. */
  pause?: number
}

const countOf = (marks: string[], mark: string) => marks.filter((each) => each === mark).length

/**
 * Applies for a payout, once at a time and never twice. It has arrived when the shop lists an application that wasn't there
 * before, which may be of the same time as others. Where the shop didn't list them before, the user looks for it himself.
 */
export function usePayout<Application>({
  receiving,
  applied,
  mark,
  prepare,
  reload,
  records,
  next = records,
  pause = 1500,
}: Payout<Application>) {
  const screen = useScreen()
  const finish = useFinish()

  async function askMarks() {
    const reply = await within(10, applied())
    return reply?.data?.map((application) => String(mark(application)))
  }

  const last = useDoubt(
    {
      kind: records,
      about: { known: optional(['']) },
      async ask({ known }) {
        if (!known) return 'untellable'
        const marks = await askMarks()
        if (!marks) return 'silent'
        return marks.some((each) => countOf(marks, each) > countOf(known, each)) ? { known } : 'nothing'
      },
    },
    { name: '提现', records: () => records },
  )

  /** Sends the application. Otherwise the user is told why not, or has left. */
  async function send() {
    const application = prepare()
    if (typeof application === 'string') return showToast({ title: application })
    const account = JSON.stringify(receiving?.data)
    const [known] = await Promise.all([askMarks(), receiving?.load()])
    // Who has gone away has given it up.
    if (!isOnTop(screen)) return undefined
    if (receiving?.busy || receiving?.failure !== undefined) {
      return showToast({ title: '提现账户加载失败，请稍后重试' })
    }
    if (account !== JSON.stringify(receiving?.data)) {
      return showToast({ title: '提现账户已变更，请确认后重新提交' })
    }
    const reply = await last.send({ known }, application)
    return { ...reply, known }
  }

  /** Whether there is an application now. If not, the user has been told why. */
  async function isMade() {
    const earlier = await last.findOut()
    if (earlier !== 'nothing') return typeof earlier === 'object'
    showLoading({ title: '提现中', mask: true })
    const reply = await send()
    if (isOnTop(screen)) hideLoading()
    if (!reply) return false
    const found = reply.lost ? await last.findOut({ known: reply.known }) : 'nothing'
    if (found !== 'nothing') return typeof found === 'object'
    if (!toastIfFailed(reply)) return true
    if (reply.answered) reload?.()
    return false
  }

  const { run, busy } = useAction(async (find: () => Promise<boolean>) => {
    if (!(await find())) return
    // Who has looked for it himself may have meant another one.
    const title = last.isLeftToHim() ? '上一笔提现已提交' : '提现申请成功'
    last.forget()
    showToast({ title, mask: true }, pause)
    // Nothing more can be applied for meanwhile.
    await wait(pause)
    finish(() => leaveTo(next))
  })
  // The user may have left before the answer, or the browser have loaded the app anew.
  void run(async () => {
    const found = await last.look()
    // Otherwise the next payout, maybe from another phone, would be taken for it.
    if (found === 'nothing') last.forget()
    // Who has looked for it himself only hears of it when he applies for another one.
    return typeof found === 'object' && !last.isLeftToHim()
  })

  return { apply: () => run(isMade), busy }
}
