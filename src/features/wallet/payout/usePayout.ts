import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { topScreen, useScreen } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import { toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { currentLogin } from '@/services/session'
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

interface Payout {
  /** The account that the money goes to, from `useReceivingAccount`. */
  receiving?: Load<{ account?: BankAccount }>
  /** Asks for what the user has got, and applied for besides. Without `sums` the shop hasn't told. */
  applied: () => Promise<{ message: string; sums?: readonly string[] }>
  /** Says why nothing can be applied for yet, or gives what sends the application. */
  prepare: () => string | (() => Promise<Reply>)
  /** `code` 0 or more unless given. */
  succeeded?: (reply: Reply) => boolean
  /** The screen that takes the place of this one afterwards. */
  next: string
  /** How long the success is shown before, in milliseconds. */
  pause?: number
}

const uncertain = '网络异常，暂时无法确认申请是否已提交，请稍后重试'

/**
 * Applies for a payout, once at a time. When the answer gets lost, the sum of all applications tells whether this one has
 * arrived, so that trying again doesn't pay out twice.
 */
export function usePayout({
  receiving,
  applied,
  prepare,
  succeeded = ({ code }) => code >= 0,
  next,
  pause = 1500,
}: Payout) {
  const screen = useScreen()
  /** The sum before an application without an answer, which may still arrive. It only counts for the login that applied. */
  let before: { sum: number; login: number } | undefined

  async function masked<Result>(send: () => Promise<Result>) {
    showLoading({ title: '提现中', mask: true })
    try {
      return await send()
    } finally {
      hideLoading()
    }
  }

  async function askSum() {
    const { message, sums } = await applied()
    return { message, sum: sums?.reduce((sum, amount) => sum + (toCents(amount) || 0), 0) }
  }

  /** Resolves with the reason when nothing was applied for. It is empty when the user knows already. */
  async function attempt(): Promise<string | undefined> {
    if (before?.login === currentLogin()) {
      const now = await masked(askSum)
      if (now.sum === undefined) return now.message && uncertain
      if (now.sum > before.sum) return undefined
      before = undefined
    }
    const send = prepare()
    return typeof send === 'string' ? send : masked(() => submit(send))
  }

  async function submit(send: () => Promise<Reply>): Promise<string | undefined> {
    const login = currentLogin()
    const account = JSON.stringify(receiving?.data)
    const [known] = await Promise.all([askSum(), receiving?.load()])
    if (known.sum === undefined) return known.message
    if (receiving?.busy || receiving?.failure !== undefined) return '提现账户加载失败，请稍后重试'
    if (account !== JSON.stringify(receiving?.data)) return '提现账户已变更，请确认后重新提交'
    const reply = await send()
    if (!reply.lost) return succeeded(reply) ? undefined : reply.message
    before = { sum: known.sum, login }
    const now = await askSum()
    if (now.sum === undefined) return now.message && uncertain
    return now.sum > known.sum ? undefined : '提现申请提交失败'
  }

  const { run: apply, busy } = useAction(async () => {
    const fault = await attempt()
    if (fault !== undefined) return showToast({ title: fault })
    showToast({ title: '提现申请成功', mask: true }, pause)
    // Nothing more can be applied for meanwhile.
    await new Promise((resolve) => setTimeout(resolve, pause))
    if (topScreen.value.id === screen.id) redirectTo(next, {}, 'redirectTo')
  })

  return { apply, busy }
}
