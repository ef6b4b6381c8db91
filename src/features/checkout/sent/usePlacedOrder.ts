import type { Ref } from 'vue'
import { isPaid } from '@/features/payment/contract'
import { loadPayInfo } from '@/features/payment/loadPayInfo'
import { keepNumber, stateOf } from '@/features/payment/paymentsUnderWay'
import { openPayResult } from '@/features/payment/payResult'
import { paySource } from '@/features/payment/paySource'
import { showToast } from '@/platform/dialogs'
import { isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { leaveTo, leaveToNew } from '@/services/navigation'
import type { CheckoutKind } from '../kind'
import { noSentOrder, type SentOrder } from './useSentOrder'

/**
 * Leads on from the order that a checkout has made: to its payment, to the result of the payment, or to the list with the order.
 * `pay` opens the payment popup.
 */
export function usePlacedOrder<Terms extends object>(
  { payment, ordered }: CheckoutKind<Terms>,
  sent: Readonly<Ref<SentOrder | undefined>>,
  proposal: Readonly<Ref<unknown>>,
  pay: (tradeNo: string, money: string) => Promise<unknown>,
) {
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  const order = () => sent.value ?? noSentOrder

  /** The screen that follows instead of the payment and its result, if there is one. */
  function leadsTo() {
    const { settledAs, answer, hasToPay, listing } = order()
    if (!answer) return listing.shownAt
    if (settledAs) return `${listing.shownAt}${settledAs === 1 ? '?status=waitpay' : ''}`
    return ordered?.leadsTo?.(answer, hasToPay)
  }

  function showOutcome() {
    const address = leadsTo()
    if (address) {
      const { answer, hasToPay } = order()
      const title = answer || !hasToPay ? ordered?.told : '订单已提交，请在订单中支付'
      if (title) showToast({ title })
      leaveToNew(address)
    } else {
      paySource.set(payment?.paySource ?? '')
      openPayResult(order().answer)
    }
  }

  /** What is left to pay here. If the order was paid or closed elsewhere, or the app was reloaded, leads on instead. */
  async function due() {
    const code = order().answer
    const { info, isMissing } = await loadPayInfo(code)
    if (info && isPaid(info)) return void ifStillHere(showOutcome)
    if (proposal.value && !isMissing) return info?.pay_money
    // Orders with a `paySource`, such as presales, are paid where they are listed.
    const address = payment?.paySource ? order().listing.shownAt : '/otherpages/pay/index/index'
    // The payment screen only takes money for trade numbers that this phone keeps, as anybody can send a link to it.
    keepNumber(code)
    return void ifStillHere(() => leaveTo(address, { code }))
  }

  /** The next step is the order's payment on this screen. */
  const isPayable = () => order().hasToPay && !leadsTo()

  async function goOn() {
    const { isMade, listing } = order()
    // After a reload, the screen is empty while the order is in doubt.
    if (!isMade) return proposal.value ? undefined : ifStillHere(() => leaveToNew(listing.shownAt))
    if (!isPayable()) return ifStillHere(showOutcome)
    const money = await due()
    if (money !== undefined && isOnTop(screen)) await pay(order().answer, money)
  }

  /** Runs when the customer comes back, perhaps after paying. Unless money may have been taken, the customer can stay and pay. */
  async function comeBack() {
    if (!isPayable() || (stateOf(order().answer) ?? 'idle') !== 'idle') showOutcome()
    else await due()
  }

  return { isPayable, showOutcome, comeBack, goOn }
}
