import { computed, useTemplateRef } from 'vue'
import { openAddressBook } from '@/features/address/addressBook'
import { loadPayInfo } from '@/features/payment/loadPayInfo'
import { openPayResult } from '@/features/payment/payResult'
import { paySource } from '@/features/payment/paySource'
import { usePayment } from '@/features/payment/usePayment'
import { showModal, showToast } from '@/platform/dialogs'
import { holdBackKey, isOnTop, useLeadOn, useScreen } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { faultOf } from './faultOf'
import type { CheckoutKind, Order } from './kind'
import type QxForm from './orderForm/qx-form.vue'
import { errorOf } from './useCreation'
import { useInvoice } from './useInvoice'
import { useOrderMoney } from './useOrderMoney'
import { useProposal } from './useProposal'
import { useSettlement } from './useSettlement'

/**
 * A checkout, from the shop's proposal to the payment. Its screen has the order form under the reference "form". Once the
 * customer submits the order, `agree` lets him agree to special terms, which he can't before `verify` finds nothing missing.
 */
export function useCheckout<Terms extends object>(
  kind: CheckoutKind<Terms>,
  agree?: (order: Order<Terms>, verify: () => boolean) => Promise<boolean>,
) {
  const { endpoints, hasForm, delivery = {}, ordered } = kind
  const app = useAppState()
  const screen = useScreen()
  const leadOn = useLeadOn()
  const payment = usePayment()
  const form = useTemplateRef<InstanceType<typeof QxForm>>('form')
  const proposal = useProposal(kind, () => {
    // A payment that has begun leads on by itself, as soon as its provider says how it went.
    if (!payment.busy.value) showOutcome()
  })
  const { order, choices, local, out_trade_no, isAsked, isOrdered, fields, settled } = proposal

  const money = useOrderMoney(kind, proposal)
  const { orderedMoney, computedPayMoney, isPaidHere, hasToPay, isOrderMinBuyMoney } = money
  const invoice = useInvoice(kind, proposal)
  const settlement = kind.hasSettlement && useSettlement(() => choices.value, proposal.set)

  const isLeft = () => !isOnTop(screen)

  function selectAddress() {
    const isLocal = choices.value.delivery.delivery_type === 'local'
    // If this one stayed below, it would offer the same purchase again.
    if (delivery.goesOnAt) redirectTo(delivery.goesOnAt, {}, 'redirectTo')
    return openAddressBook(isLocal)
  }

  function verify() {
    if (!order.value || delivery.isNeeded?.(order.value) === false) return Boolean(order.value)
    const fault = faultOf(order.value, choices.value, local.value, delivery)
    if (fault) showToast({ title: fault })
    return !fault && invoice.invoiceVerify()
  }

  /** Everything about the order. Absent while the order form is incomplete, which the customer has been told. */
  function submission() {
    const system_form = hasForm ? order.value?.system_form : undefined
    const answers = system_form && form.value?.verify()
    if (answers === false || !order.value) return undefined
    const form_data = system_form && answers && { form_id: system_form.id, form_data: answers }
    return { ...fields(), ...kind.fields?.(order.value), form_data }
  }

  /** The customer can mend some reasons in his address book. */
  async function explain(message: string, error_code: number) {
    if (![10, 12].includes(error_code)) return showToast({ title: message })
    const agreed = await showModal({ title: '订单未创建', content: message, confirmText: '去设置' })
    if (agreed) leadOn(selectAddress)
  }

  /** Where the order leads in place of its payment and the result of that. */
  function leadsTo() {
    const { is_pay, settle_type_id } = choices.value
    if (is_pay === 0 && toCents(computedPayMoney.value) > 0) {
      return `/pages/order/list/list${settle_type_id === 1 ? '?status=waitpay' : ''}`
    }
    return ordered?.leadsTo?.(out_trade_no.value, hasToPay())
  }

  /** Leads on from an order that exists. */
  const showOutcome = () => leadOn(leave)

  function leave() {
    if (ordered?.removesSeed) kind.seed.remove?.()
    const address = proposal.route.value || leadsTo()
    if (!address) {
      paySource.set(kind.payment?.paySource ?? '')
      return openPayResult(out_trade_no.value)
    }
    if (!proposal.route.value && ordered?.told) showToast({ title: ordered.told })
    proposal.leadTo(address)
    redirectTo(address, {}, 'redirectTo')
  }

  function refreshCart() {
    void app.getCartNumber()
    void app.getCartList()
  }

  /** Creates the order. Returns false when there is none, and the customer has been told why. */
  async function orderCreate() {
    const sent = verify() && submission()
    if (!sent) return false
    const { code, message, data } = await proposal.create(sent)
    refreshCart()
    if (out_trade_no.value) return true
    void explain(code < 0 ? message : '未获取到订单信息！', errorOf(data))
    return false
  }

  /**
   * Whether it is known if the order exists. When it turns out that it doesn't, the customer confirms it anew: meanwhile it
   * may cost something else, which his balance would pay without a word.
   */
  async function isClear() {
    if (!isAsked.value) return true
    const reply = await proposal.find()
    if (isAsked.value) refused(reply)
    else refreshCart()
    return !isAsked.value
  }

  const sumsOf = (proposed?: Order<Terms>) => String(proposed && kind.terms?.sums(proposed))

  /** What the customer sees of his order and agrees to. */
  function terms() {
    const { balance_money, member_address, shop_goods_list } = order.value ?? {}
    const goods = shop_goods_list?.goods_list.map(({ sku_id, num }) => [sku_id, num])
    return JSON.stringify([computedPayMoney.value, balance_money, member_address, goods, sumsOf(order.value)])
  }

  /** Whether the shop still proposes what its calculation doesn't tell; absent when there was no answer. */
  async function isProposed() {
    if (!kind.terms?.isProposed) return true
    const reply = await proposal.propose()
    return refused(reply) ? undefined : sumsOf(reply.data) === sumsOf(order.value)
  }

  const tellChange = () => showToast({ title: '订单有变化，请核对后重新提交' })

  /**
   * Prices, the cart and the address may have changed since the last calculation, and the way to settle the order since it
   * was submitted. Tells the customer if they have.
   */
  async function isUnchanged(wasPaidHere: boolean, seen = terms()) {
    if (!(await settled())) return false
    await proposal.orderCalculate()
    if (!(await settled())) return false
    const isSame = await isProposed()
    if (isSame === undefined) return false
    if (isSame && terms() === seen && isPaidHere() === wasPaidHere) return true
    tellChange()
    void proposal.reload()
    return false
  }

  /** The customer has confirmed the payment of an order that doesn't exist yet. */
  async function confirm() {
    if (!(await isUnchanged(true)) || !(await orderCreate())) return undefined
    if (hasToPay() && !leadsTo()) return out_trade_no.value
    showOutcome()
    return undefined
  }

  /** Creates an order that isn't paid here. */
  async function orderUnpaid() {
    // Whoever left now would not hear of his order.
    const releaseBackKey = holdBackKey(() => true, screen)
    try {
      // After a failed calculation the customer hasn't seen the right sum yet.
      const seen = proposal.isStale() ? '' : undefined
      if (!(await isClear())) return
      const exists =
        isOrdered.value ||
        ((await settled()) && (await isUnchanged(false, seen)) && !isLeft() && (await orderCreate()))
      if (exists) showOutcome()
    } finally {
      releaseBackKey()
    }
  }

  const ownPayment = {
    paySource: kind.payment?.paySource ?? '',
    payMoney: computedPayMoney,
    changed: (pay_money: string) => (orderedMoney.value = pay_money),
    endsScreen: true,
  } as const

  /** After a payment that has got lost. */
  async function payOrder(tradeNo: string) {
    const reply = await loadPayInfo(tradeNo, screen)
    if (reply.lost) refused(reply)
    if (!reply.data || isLeft()) return
    const { pay_status, pay_money } = reply.data
    if (pay_status) return leadOn(() => openPayResult(tradeNo))
    orderedMoney.value = pay_money
    await payment.open({ ...ownPayment, exists: true, confirm: () => tradeNo })
  }

  /** Lets the shop check the order, and the customer pay it. */
  async function checkAndPay() {
    if (!(await isClear()) || isLeft()) return
    if (out_trade_no.value) return leadsTo() ? showOutcome() : payOrder(out_trade_no.value)
    const sent = (await settled()) && submission()
    if (!sent) return
    const reply = endpoints.verify && (await request(endpoints.verify, sent))
    if (isLeft()) return
    if (reply && reply.code < 0) {
      const { error_code } = reply.data
      // What the order can't have any more, such as a coupon used elsewhere, leaves it.
      if (!reply.lost) void proposal.orderCalculate()
      // Of other reasons the customer isn't told.
      return reply.lost || [1, 10, 11, 12].includes(error_code)
        ? explain(reply.message, error_code)
        : undefined
    }
    if (!isPaidHere()) return tellChange()
    if (!verify()) return
    await payment.open({
      ...ownPayment,
      balance: {
        isBalance: () => choices.value.is_balance,
        balanceDeduct: money.balanceDeduct,
        useBalance: proposal.useBalance,
      },
      confirm,
    })
  }

  /** The balance is only seen and confirmed in the payment popup, so it counts no longer than that. */
  async function openChoosePayment() {
    await checkAndPay()
    if (choices.value.is_balance && !isLeft()) await proposal.useBalance()
  }

  const { run: submit, busy } = useAction(async () => {
    if (agree && order.value && !isOrdered.value && !(await agree(order.value, verify))) return
    await (isPaidHere() || out_trade_no.value ? openChoosePayment() : orderUnpaid())
  })

  const note = computed(() => {
    if (out_trade_no.value) return hasToPay() ? '订单已提交，请完成支付' : ''
    if (isOrdered.value) return busy.value ? '' : '订单可能已提交，请重试'
    return isOrderMinBuyMoney.value ? `(订单不得小于${order.value?.min_buy_money ?? ''}元)` : ''
  })

  return {
    ...proposal,
    invoice,
    settlement,
    computedPayMoney,
    isOrderMinBuyMoney,
    note,
    selectAddress,
    submit,
    busy,
  }
}
