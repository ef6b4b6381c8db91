import type { Ref } from 'vue'
import { loadPayInfo } from '@/features/payment/loadPayInfo'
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

  /** The shop has refused before to tell what is to be paid. */
  let wasRefused = false

  /** Lets the customer pay it, or shows how that went. */
  async function payOrder() {
    const code = out_trade_no.value
    const { info, isRefused } = await loadPayInfo(code)
    if (info?.pay_status) return ifStillHere(showOutcome)
    // After a reload of the app there is nothing to show behind the popup.
    const payments = ordered?.list ?? '/otherpages/pay/index/index'
    if (!proposal.value) return ifStillHere(() => leaveTo(payments, { code }))
    // At first the shop may only be busy. An order that was closed elsewhere is found among the others.
    if (isRefused && wasRefused) return ifStillHere(() => leaveTo(asked.value?.list ?? payments))
    wasRefused ||= isRefused
    if (info && isOnTop(screen)) await pay(code, info.pay_money)
  }

  const goOn = () => (leadsTo() ? ifStillHere(showOutcome) : payOrder())

  return { leadsTo, showOutcome, goOn }
}
