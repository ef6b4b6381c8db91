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
  /** What identifies an application: its number, or its time if the shop gives no number. */
  mark: (application: Application) => string | number
  /** Returns why nothing can be applied for yet, or else the function that sends the application. */
  prepare: () => string | (() => Promise<Reply>)
  /** Called when the shop has refused the application: what can be paid out may have changed. */
  reload?: () => void
  /** The screen that lists the applications. */
  records: string
  /** The screen that takes the place of this one afterwards; `records` by default. */
  next?: string
  /** How long the success is shown before leaving, in milliseconds. */
  pause?: number
}

const countOf = (marks: string[], mark: string) => marks.filter((each) => each === mark).length

/**
 * Applies for a payout, one at a time and never twice. After a lost answer, the application has arrived if the shop lists one
 * more than before. Several can have the same time, so they are counted. If the shop didn't list them before, the user has to
 * look for the application.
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

  /** Sends the application. If nothing was sent, the user has read why, or has left the screen. */
  async function send() {
    const application = prepare()
    if (typeof application === 'string') return showToast({ title: application })
    const account = JSON.stringify(receiving?.data)
    const [known] = await Promise.all([askMarks(), receiving?.load()])
    // A user who has left the screen has given up the application.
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

  /** Whether there is an application now. If not, the user has read why. */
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
    // A user who was asked to look for the last payout may have wanted a new one now, so the message names the last one.
    const title = last.isLeftToUser() ? '上一笔提现已提交' : '提现申请成功'
    last.forget()
    showToast({ title, mask: true }, pause)
    // Nothing more can be applied for meanwhile.
    await wait(pause)
    finish(() => leaveTo(next))
  })
  // The user may have left before the answer came, or the browser may have reloaded the app.
  void run(async () => {
    const found = await last.look()
    // If the last payout stayed in doubt, the next one would be taken for it, even one from a different phone.
    if (found === 'nothing') last.forget()
    // A user who was asked to look for the payout only hears of it when applying again.
    return typeof found === 'object' && !last.isLeftToUser()
  })

  return { apply: () => run(isMade), busy }
}
