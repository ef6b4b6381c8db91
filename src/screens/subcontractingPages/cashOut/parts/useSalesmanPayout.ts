import { computed } from 'vue'
import {
  anyTime,
  applyForPayout,
  withdrawalInfo,
  withdrawalList,
  type EarningKind,
  type PayoutFields,
} from '@/features/staff/withdrawalContract'
import type { BankAccount } from '@/features/wallet/payout/contract'
import { useReceivingAccount } from '@/features/wallet/payout/useReceivingAccount'
import { transferTo, usePayout } from '@/features/wallet/payout/usePayout'
import { everyRow } from '@/services/everyRow'
import { wholeCents } from '@/services/money'
import { request, requestPage } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'

type Asked = Pick<PayoutFields, 'data' | 'type' | 'apply_money'>

interface Options {
  kind: EarningKind
  /** Returns what to apply for, or a text that says why there is nothing yet. */
  prepare: () => string | Asked
  /** Called when the shop has refused: what can be paid out may have changed. */
  reload?: () => void
}

/** Pays a salesman's earnings to the default account. */
export function useSalesmanPayout({ kind, prepare, reload }: Options) {
  const info = useLoad(async () => {
    const { data, ...reply } = await request(withdrawalInfo, { type: kind })
    return { ...reply, data: data && { ...data, withdrawal_money: wholeCents(data.withdrawal_money) } }
  })
  const receiving = useReceivingAccount()

  function send(account: BankAccount, asked: Asked) {
    const applet_type = account.withdraw_type === 'wechatpay' ? 1 : 0
    return request(applyForPayout, { ...asked, ...transferTo(account), applet_type })
  }

  const { apply, busy } = usePayout({
    receiving,
    applied: () =>
      everyRow(async (page) => {
        const { data, ...reply } = await requestPage(withdrawalList, { status: 0, ...anyTime }, page)
        return { ...reply, data: { list: data.data } }
      }),
    mark: ({ created_at }) => created_at,
    prepare() {
      const account = receiving.data?.account
      // The default account is still loading.
      if (!account) return '加载中'
      const asked = prepare()
      return typeof asked === 'string' ? asked : () => send(account, asked)
    },
    reload() {
      void info.load()
      reload?.()
    },
    records: '/subcontractingPages/cashOut/list',
    next: '/subcontractingPages/business/business',
    pause: 1000,
  })

  /** Why nothing can be paid out now. */
  const obstacle = computed(
    () => info.data?.errMsg || (receiving.data && !receiving.data.account ? '没有账户无法提现' : undefined),
  )

  return { info, receiving, obstacle, apply, busy }
}
