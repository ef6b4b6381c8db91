import { computed, watch } from 'vue'
import { usePayment } from '@/features/payment/usePayment'
import { hideLoading, showLoading, showToast, whileCovered } from '@/platform/dialogs'
import { isOnTop, onShow, useScreen, useStillHere } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { toCents } from '@/services/money'
import { request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import type { CheckoutKind, Proposal } from './kind'
import { useAgreement } from './useAgreement'
import { useCreation } from './useCreation'
import { useOrderMoney } from './useOrderMoney'
import { useOrderSeed } from './useOrderSeed'
import { usePlacedOrder } from './usePlacedOrder'
import { useProposal } from './useProposal'
import { useSettlement } from './useSettlement'
import { useSubmission } from './useSubmission'

/**
 * A checkout, from the shop's proposal to the payment. Once the customer submits the order, `agree` lets him agree to special
 * conditions, which he can't before `verify` finds nothing missing.
 */
export function useCheckout<Terms extends object>(
  kind: CheckoutKind<Terms>,
  agree?: (proposal: Proposal<Terms>, verify: () => boolean) => Promise<boolean>,
) {
  const { seed, endpoints, ordered } = kind
  const app = useAppState()
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  const payment = usePayment()
  const { run: submit, busy } = useAction(submitOrder)

  const creation = useCreation(endpoints, () => {
    if (out_trade_no.value) void submit()
    else showToast({ title: '订单未提交成功，请重新提交' })
  })
  const { asked, out_trade_no, isUnknown, isOrdered, outcome } = creation

  const subject = useOrderSeed(kind, creation)
  const purchase = useProposal(kind, subject, isOrdered, busy)
  const { proposal, choices } = purchase
  const money = useOrderMoney(kind, purchase)
  const { orderedMoney, computedPayMoney, shownMoney, isPaidHere, hasToPay, isOrderMinBuyMoney } = money
  const { agreement, isUnchanged, tellChange } = useAgreement(kind, { ...purchase, ...money })
  const { invoice, selectAddress, verify, submission, explain } = useSubmission(kind, purchase)
  const settlement = kind.hasSettlement && useSettlement(purchase)

  // Once the order exists.
  if (ordered?.removesSeed) watch(out_trade_no, () => seed.remove?.())
  watch(out_trade_no, () => void app.updateCart())

  /** The list for an order that is settled outside of the app. */
  function listRoute() {
    const { is_pay, settle_type_id } = choices.value
    if (is_pay !== 0 || !toCents(computedPayMoney.value)) return ''
    return `/pages/order/list/list${settle_type_id === 1 ? '?status=waitpay' : ''}`
  }

  const ownPayment = {
    paySource: kind.payment?.paySource ?? '',
    payMoney: computedPayMoney,
    subjects: kind.payment?.name && [kind.payment.name()],
    changed: (pay_money: string) => (orderedMoney.value = pay_money),
    endsScreen: true,
  } as const

  function payOrdered(tradeNo: string, pay_money: string) {
    orderedMoney.value = pay_money
    return payment.open({ ...ownPayment, exists: true, confirm: () => tradeNo })
  }
  const { leadsTo, showOutcome, comeBack, goOn } = usePlacedOrder(kind, creation, proposal, payOrdered)

  /** Creates the order. Returns false when there is none, and the customer has been told why. */
  async function orderCreate() {
    const sent = isOnTop(screen) && verify() && submission()
    if (!sent) return false
    const reply = await creation.create(sent, {
      hasToPay: hasToPay(),
      route: listRoute(),
      list: ordered?.list ?? '/pages/order/list/list',
    })
    if (out_trade_no.value) return true
    // Without a message the customer knows why there is no answer.
    if (isUnknown.value) showToast({ title: reply.message && '订单还在确认中，请稍候' })
    else void explain(reply.code < 0 ? reply : { message: '未获取到订单信息！', data: undefined })
    return false
  }

  /** The customer has confirmed the payment of an order that doesn't exist yet. */
  async function confirm(isAgreed: () => boolean) {
    // He may have ordered in another tab since the popup opened.
    if (!(await creation.isFree())) return undefined
    if (!(await isUnchanged(isAgreed)) || !(await orderCreate())) return undefined
    if (asked.value?.hasToPay && !leadsTo()) return out_trade_no.value
    ifStillHere(showOutcome)
    return undefined
  }

  /** Creates an order that isn't paid here. */
  async function orderUnpaid(isAgreed: () => boolean) {
    if ((await isUnchanged(isAgreed)) && (await orderCreate())) ifStillHere(showOutcome)
  }

  /** Lets the shop check the order, and the customer pay it. */
  async function checkAndPay(isAgreed: () => boolean) {
    const sent = (await purchase.isCurrent()) && submission()
    if (!sent) return
    const reply = endpoints.verify && (await request(endpoints.verify, sent))
    if (!isOnTop(screen)) return
    if (reply && reply.code < 0) return explain(reply)
    if (!isAgreed()) return tellChange()
    if (!verify()) return
    const isShown = agreement()
    const useBalance = () => purchase.choose({ is_balance: 1 - choices.value.is_balance })
    await payment.open({
      ...ownPayment,
      balance: {
        isBalance: () => choices.value.is_balance,
        balanceDeduct: money.balanceDeduct,
        useBalance,
      },
      confirm: () => confirm(isShown),
    })
    // The balance is only seen and confirmed in the payment popup, so it counts no longer than that.
    if (choices.value.is_balance && isOnTop(screen)) await useBalance()
  }

  /** Lets the shop tell whether there is an order. Nothing else says what the customer waits for. */
  async function findOut() {
    showLoading({ title: '正在确认订单...' })
    await outcome.load()
    hideLoading()
    if (isUnknown.value) await creation.tellUnknown()
  }
  if (isUnknown.value) void findOut()

  async function submitOrder(): Promise<unknown> {
    if (isUnknown.value) {
      await findOut()
      if (!out_trade_no.value) return
    }
    if (out_trade_no.value) return goOn()
    const isAgreed = agreement()
    if (!(await creation.isFree())) return
    if (agree && proposal.value && !(await agree(proposal.value, verify))) return
    await (isPaidHere() ? checkAndPay(isAgreed) : whileCovered('提交中...', () => orderUnpaid(isAgreed)))
  }

  onShow(() => {
    // A payment that has begun leads on by itself, as soon as its provider says how it went.
    if (out_trade_no.value && !busy.value) void comeBack()
  })

  const note = computed(() => {
    if (out_trade_no.value) return asked.value?.hasToPay ? '订单已提交，请完成支付' : ''
    if (isOrdered.value) return busy.value ? '' : '订单可能已提交，正在确认'
    return isOrderMinBuyMoney.value ? `(订单不得小于${proposal.value?.min_buy_money ?? ''}元)` : ''
  })

  return {
    ...purchase,
    /** What the screen waits for. */
    load: computed(() => (isUnknown.value && !proposal.value ? outcome : purchase.load)),
    /** There is nothing to order. */
    isEmpty: !subject,
    isOrdered,
    invoice,
    settlement,
    shownMoney,
    isOrderMinBuyMoney,
    note,
    selectAddress,
    submit,
    busy,
  }
}
