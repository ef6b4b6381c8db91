import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { topScreen, useScreen } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import { toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { refused } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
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
  /** Says why nothing can be applied for yet, or gives what sends the application. */
  prepare: () => string | (() => Promise<Reply>)
  /** `code` 0 or more unless given. */
  succeeded?: (reply: Reply) => boolean
  /** The screen that takes the place of this one afterwards. */
  next: string
  /** How long the success is shown before, in milliseconds. */
  pause?: number
}

/** Applies for a payout, once at a time. */
export function usePayout({ prepare, succeeded = ({ code }) => code >= 0, next, pause = 1500 }: Payout) {
  const screen = useScreen()

  async function masked(send: () => Promise<Reply>) {
    showLoading({ title: '提现中', mask: true })
    try {
      return await send()
    } finally {
      hideLoading()
    }
  }

  const { run: apply, busy } = useAction(async () => {
    const send = prepare()
    if (typeof send === 'string') return showToast({ title: send })
    const reply = await masked(send)
    // Without a message the user knows already.
    if (reply.lost) return showToast({ title: reply.message && '提现申请提交失败' })
    if (refused(reply, !succeeded(reply))) return
    showToast({ title: '提现申请成功', mask: true }, pause)
    // Nothing more can be applied for meanwhile.
    await new Promise((resolve) => setTimeout(resolve, pause))
    if (topScreen.value.id === screen.id) redirectTo(next, {}, 'redirectTo')
  })

  return { apply, busy }
}
