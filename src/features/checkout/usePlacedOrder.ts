import type { Ref } from 'vue'
import { loadPayInfo } from '@/features/payment/loadPayInfo'
import { wasHandedOver } from '@/features/payment/paymentsUnderWay'
import { openPayResult } from '@/features/payment/payResult'
import { paySource } from '@/features/payment/paySource'
import { showToast } from '@/platform/dialogs'
import { isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { leaveTo } from '@/services/navigation'
import type { CheckoutKind } from './kind'
import type { useCreation } from './useCreation'

/**
 * Leads on from the order that a checkout has made: to its payment, to the result of that, or to where it stands. `pay` opens
 * the payment popup.
 */
export function usePlacedOrder<Terms extends object>(
  { payment, ordered }: CheckoutKind<Terms>,
  { asked, out_trade_no }: ReturnType<typeof useCreation>,
  proposal: Readonly<Ref<unknown>>,
  pay: (tradeNo: string, money: string) => Promise<unknown>,
) {
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)

  /** Where it leads in place of its payment and the result of that. */
  const leadsTo = () =>
    asked.value?.route || ordered?.leadsTo?.(out_trade_no.value, asked.value?.hasToPay ?? false)

  function showOutcome() {
    const address = leadsTo()
    if (address) {
      if (ordered?.told) showToast({ title: ordered.told })
      leaveTo(address)
    } else {
      paySource.set(payment?.paySource ?? '')
      openPayResult(out_trade_no.value)
    }
  }

  /** What is left to pay here. Leads on when it was paid or closed elsewhere, and after a reload of the app. */
  async function due() {
    const code = out_trade_no.value
    const { info, isRefused } = await loadPayInfo(code)
    if (info?.pay_status) return void ifStillHere(showOutcome)
    if (proposal.value && !isRefused) return info?.pay_money
    return void ifStillHere(() => leaveTo(ordered?.list ?? '/otherpages/pay/index/index', { code }))
  }

  async function payOrder() {
    const money = await due()
    if (money !== undefined && isOnTop(screen)) await pay(out_trade_no.value, money)
  }

  /** The customer comes back, and may have paid. As long as no payment has begun, he can stay and pay. */
  async function comeBack() {
    if (leadsTo() || !asked.value?.hasToPay || wasHandedOver(out_trade_no.value)) showOutcome()
    else await due()
  }

  const goOn = () => (leadsTo() ? ifStillHere(showOutcome) : payOrder())

  return { leadsTo, showOutcome, comeBack, goOn }
}
