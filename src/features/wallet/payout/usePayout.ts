import { isAnswered } from '@/features/member/doubts'
import { useDoubt } from '@/features/member/useDoubt'
import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { isOnTop, useFinish, useScreen } from '@/platform/screens'
import { wait } from '@/platform/wait'
import type { Reply } from '@/services/endpoint'
import { toCents } from '@/services/money'
import { leaveTo } from '@/services/navigation'
import { reasonOf } from '@/services/request'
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

/** What the user has applied for, as the shop lists it. */
interface Application {
  /** Tells it from the others: its number, or where the list has none, when it was made. */
  id: string | number
  money: string
}

interface Payout {
  /** The account that the money goes to, from `useReceivingAccount`. */
  receiving?: Load<{ account?: BankAccount }>
  /** Asks for the newest applications, also those that were paid or refused. They are there with code 0. */
  applied: () => Promise<Pick<Reply<readonly Application[]>, 'code' | 'message' | 'data'>>
  /** Says why nothing can be applied for yet, or gives the amount and what sends the application. */
  prepare: () => string | { money: string; send: () => Promise<Reply> }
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
 * Applies for a payout, once at a time and never twice. It has arrived when the shop lists an application with its amount that
 * wasn't there before.
 */
export function usePayout({
  receiving,
  applied,
  prepare,
  succeeded = ({ code }) => code >= 0,
  refused,
  next,
  pause = 1500,
}: Payout) {
  const screen = useScreen()
  const finish = useFinish()

  const last = useDoubt(
    {
      kind: next,
      about: { money: '', known: [''] },
      async ask({ money, known }) {
        const { code, data } = await applied()
        if (code !== 0) return undefined
        return data.some((each) => !known.includes(String(each.id)) && toCents(each.money) === toCents(money))
      },
    },
    { name: '提现', records: () => next },
  )

  async function submit(): Promise<Outcome> {
    const asked = prepare()
    if (typeof asked === 'string') return refusal(asked)
    const account = JSON.stringify(receiving?.data)
    const [before] = await Promise.all([applied(), receiving?.load()])
    // Who has gone away has given it up.
    if (!isOnTop(screen)) return refusal('')
    if (before.code !== 0) return refusal(before.message)
    if (receiving?.busy || receiving?.failure !== undefined) return refusal('提现账户加载失败，请稍后重试')
    if (account !== JSON.stringify(receiving?.data)) return refusal('提现账户已变更，请确认后重新提交')
    const known = before.data.map(({ id }) => String(id))
    const reply = await last.send({ money: asked.money, known }, asked.send, isAnswered)
    if (!reply.lost && !succeeded(reply)) refused?.()
    return reply
  }

  /** Whether there is an application now. If not, the user has been told why. */
  async function isMade() {
    const earlier = await last.findOut()
    if (earlier !== false) return earlier
    showLoading({ title: '提现中', mask: true })
    const reply = await submit()
    if (isOnTop(screen)) hideLoading()
    const isFound = reply.lost && reply.message !== '' && (await last.findOut())
    if (isFound === false && !succeeded(reply)) showToast({ title: reasonOf(reply) })
    return isFound || succeeded(reply)
  }

  const { run, busy } = useAction(async (find: () => Promise<boolean | undefined>) => {
    if (!(await find())) return
    last.forget()
    showToast({ title: '提现申请成功', mask: true }, pause)
    // Nothing more can be applied for meanwhile.
    await wait(pause)
    finish(() => leaveTo(next))
  })
  // The user may have left before the answer, or the browser have loaded the app anew.
  void run(last.look)

  return { apply: () => run(isMade), busy }
}
