import { computed, useTemplateRef, watch } from 'vue'
import { openAddressBook } from '@/features/address/addressBook'
import { loadPayInfo } from '@/features/payment/loadPayInfo'
import { openPayResult } from '@/features/payment/payResult'
import { paySource } from '@/features/payment/paySource'
import { usePayment } from '@/features/payment/usePayment'
import { hideLoading, showLoading, showModal, showToast, whileCovered } from '@/platform/dialogs'
import { isOnTop, onShow, useScreen, useStillHere } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { faultOf } from './faultOf'
import type { CheckoutKind, Proposal } from './kind'
import type QxForm from './orderForm/qx-form.vue'
import { errorOf, isLastSettled } from './lastOrder'
import { useAgreement } from './useAgreement'
import { useInvoice } from './useInvoice'
import { useOrderMoney } from './useOrderMoney'
import { useProposal } from './useProposal'
import { useSettlement } from './useSettlement'

/**
 * A checkout, from the shop's proposal to the payment. Its screen has the order form under the reference "form". Once the
 * customer submits the order, `agree` lets him agree to special conditions, which he can't before `verify` finds nothing
 * missing.
 */
export function useCheckout<Terms extends object>(
  kind: CheckoutKind<Terms>,
  agree?: (proposal: Proposal<Terms>, verify: () => boolean) => Promise<boolean>,
) {
  const { endpoints, hasForm, delivery = {}, ordered } = kind
  const app = useAppState()
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  const payment = usePayment()
  const form = useTemplateRef<InstanceType<typeof QxForm>>('form')
  const purchase = useProposal(kind, () => void submit())
  const { proposal, choices, hours, asked, out_trade_no, isUnknown, isOrdered } = purchase

  // Once the order exists.
  if (ordered?.removesSeed) watch(out_trade_no, () => kind.seed.remove?.())

  const money = useOrderMoney(kind, purchase)
  const { orderedMoney, computedPayMoney, shownMoney, isPaidHere, hasToPay, isOrderMinBuyMoney } = money
  const { seen, isUnchanged, tellChange } = useAgreement(kind, { ...purchase, ...money })
  const invoice = useInvoice(kind, purchase)
  const settlement = kind.hasSettlement && useSettlement(purchase)

  watch(out_trade_no, () => {
    void app.getCartNumber()
    void app.getCartList()
  })

  function selectAddress() {
    const isLocal = choices.value.delivery.delivery_type === 'local'
    // If this one stayed below, it would offer the same purchase again.
    if (delivery.goesOnAt) redirectTo(delivery.goesOnAt, {}, 'redirectTo')
    return openAddressBook(isLocal)
  }

  function verify() {
    if (!proposal.value || delivery.isNeeded?.(proposal.value) === false) return Boolean(proposal.value)
    const fault = faultOf(proposal.value, choices.value, hours.value, delivery)
    if (fault) showToast({ title: fault })
    return !fault && invoice.invoiceVerify()
  }

  /** Everything about the order. Absent while the order form is incomplete, which the customer has been told. */
  function submission() {
    const system_form = hasForm ? proposal.value?.system_form : undefined
    const answers = system_form && form.value?.verify()
    if (answers === false || !proposal.value) return undefined
    const form_data = system_form && answers && { form_id: system_form.id, form_data: answers }
    return { ...purchase.fields(), ...kind.fields?.(proposal.value), form_data }
  }

  /** Tells why there is no order. The customer can mend some reasons in his address book. */
  async function explain({ message, data }: { message: string; data: unknown }) {
    if (![10, 12].includes(errorOf(data))) return showToast({ title: message })
    const agreed = await showModal({ title: '订单未创建', content: message, confirmText: '去设置' })
    if (agreed) ifStillHere(selectAddress)
  }

  /** The list for an order that is settled outside of the app. */
  function listRoute() {
    const { is_pay, settle_type_id } = choices.value
    if (is_pay !== 0 || !toCents(computedPayMoney.value)) return ''
    return `/pages/order/list/list${settle_type_id === 1 ? '?status=waitpay' : ''}`
  }

  /** Where the order leads in place of its payment and the result of that. */
  const leadsTo = () =>
    asked.value?.route || ordered?.leadsTo?.(out_trade_no.value, asked.value?.hasToPay ?? false)

  /** Leads on from an order that exists. */
  function showOutcome() {
    const address = leadsTo()
    if (address) {
      if (ordered?.told) showToast({ title: ordered.told })
      redirectTo(address, {}, 'redirectTo')
    } else {
      paySource.set(kind.payment?.paySource ?? '')
      openPayResult(out_trade_no.value)
    }
  }

  /** Creates the order. Returns false when there is none, and the customer has been told why. */
  async function orderCreate() {
    const sent = isOnTop(screen) && verify() && submission()
    if (!sent) return false
    const reply = await purchase.create(sent, {
      hasToPay: hasToPay(),
      route: listRoute(),
      list: ordered?.list ?? '/pages/order/list/list',
    })
    if (out_trade_no.value) return true
    void explain(reply.code < 0 ? reply : { message: '未获取到订单信息！', data: undefined })
    return false
  }

  /** The customer has confirmed the payment of an order that doesn't exist yet. */
  async function confirm() {
    if (!(await isUnchanged(seen(true))) || !(await orderCreate())) return undefined
    if (asked.value?.hasToPay && !leadsTo()) return out_trade_no.value
    ifStillHere(showOutcome)
    return undefined
  }

  /** Creates an order that isn't paid here. */
  async function orderUnpaid() {
    if ((await isUnchanged(seen())) && (await orderCreate())) ifStillHere(showOutcome)
  }

  const ownPayment = {
    paySource: kind.payment?.paySource ?? '',
    payMoney: computedPayMoney,
    changed: (pay_money: string) => (orderedMoney.value = pay_money),
    endsScreen: true,
  } as const

  /** Lets the customer pay an order that exists already, or shows how that went. */
  async function payOrder() {
    const code = out_trade_no.value
    const reply = await loadPayInfo(code, screen)
    if (reply.data?.pay_status) return ifStillHere(showOutcome)
    // After a reload of the app there is nothing to show behind the popup.
    const payments = ordered?.list ?? '/otherpages/pay/index/index'
    if (!proposal.value) return ifStillHere(() => redirectTo(payments, { code }, 'redirectTo'))
    if (reply.lost) refused(reply)
    if (!reply.data || !isOnTop(screen)) return
    orderedMoney.value = reply.data.pay_money
    await payment.open({ ...ownPayment, exists: true, confirm: () => code })
  }

  /** Lets the shop check the order, and the customer pay it. */
  async function checkAndPay() {
    const sent = (await purchase.isCurrent()) && submission()
    if (!sent) return
    const reply = endpoints.verify && (await request(endpoints.verify, sent))
    if (!isOnTop(screen)) return
    if (reply && reply.code < 0) {
      // What the order can't have any more, such as a coupon used elsewhere, leaves it.
      if (!reply.lost) void purchase.orderCalculate()
      return explain(reply)
    }
    if (!isPaidHere()) return tellChange()
    if (!verify()) return
    await payment.open({
      ...ownPayment,
      balance: {
        isBalance: () => choices.value.is_balance,
        balanceDeduct: money.balanceDeduct,
        useBalance: purchase.useBalance,
      },
      confirm,
    })
    // The balance is only seen and confirmed in the payment popup, so it counts no longer than that.
    if (choices.value.is_balance && isOnTop(screen)) await purchase.useBalance()
  }

  /** Lets the shop tell whether there is an order. Nothing else says what the customer waits for. */
  async function findOut() {
    showLoading({ title: '正在确认订单...' })
    await purchase.outcome.load()
    hideLoading()
    if (isUnknown.value) showToast({ title: purchase.outcome.failure })
  }
  if (isUnknown.value) void findOut()

  const { run: submit, busy } = useAction(async () => {
    if (isUnknown.value) {
      await findOut()
      if (!out_trade_no.value) return
    }
    if (out_trade_no.value) return leadsTo() ? ifStillHere(showOutcome) : payOrder()
    if (!(await isLastSettled(screen))) return
    if (agree && proposal.value && !(await agree(proposal.value, verify))) return
    await (isPaidHere() ? checkAndPay() : whileCovered('提交中...', orderUnpaid))
  })

  onShow(() => {
    // A payment that has begun leads on by itself, as soon as its provider says how it went.
    if (out_trade_no.value && !busy.value) showOutcome()
  })

  const note = computed(() => {
    if (out_trade_no.value) return asked.value?.hasToPay ? '订单已提交，请完成支付' : ''
    if (isOrdered.value) return busy.value ? '' : '订单可能已提交，正在确认'
    return isOrderMinBuyMoney.value ? `(订单不得小于${proposal.value?.min_buy_money ?? ''}元)` : ''
  })

  return {
    ...purchase,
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
