import { computed, ref, useTemplateRef } from 'vue'
import { openAddressBook } from '@/features/address/addressBook'
import { loadPayInfo } from '@/features/payment/loadPayInfo'
import { openPayResult } from '@/features/payment/payResult'
import { paySource } from '@/features/payment/paySource'
import { usePayment } from '@/features/payment/usePayment'
import { showModal, showToast } from '@/platform/dialogs'
import { holdBackKey, topScreen, useScreen } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { formatCents, toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { faultOf } from './faultOf'
import type { CheckoutKind } from './kind'
import type QxForm from './orderForm/qx-form.vue'
import { errorOf } from './useCreation'
import { useProposal } from './useProposal'

/**
 * A checkout, from the shop's proposal to the payment. Its screen shows the proposal with the blocks of this folder, and
 * the order form under the reference "form".
 */
export function useCheckout(kind: CheckoutKind) {
  const { endpoints, hasForm, added } = kind
  const app = useAppState()
  const screen = useScreen()
  const payment = usePayment()
  const form = useTemplateRef<InstanceType<typeof QxForm>>('form')
  const proposal = useProposal(kind, () => {
    // A payment that has begun leads on by itself, as soon as its provider says how it went.
    if (!payment.busy.value) showOutcome()
  })
  const { order, choices, local, out_trade_no, isAsked, isOrdered, fields, settled } = proposal

  const isLeft = () => topScreen.value.id !== screen.id

  const sumWithAdded = (money = '0') =>
    formatCents((toCents(money) || 0) + (order.value && added ? added.money(order.value) : 0))
  const goodsMoney = computed(() => sumWithAdded(order.value?.goods_money))
  /** What the shop wants for the order, where that has turned out to be another sum. */
  const orderedMoney = ref<string>()
  /** What is left to pay, with all that the customer has added. */
  const computedPayMoney = computed(() => orderedMoney.value ?? sumWithAdded(order.value?.pay_money))

  const hasToPay = () => toCents(computedPayMoney.value) > 0

  const isOrderMinBuyMoney = computed(() => {
    if (isOrdered.value || !proposal.isPriced.value) return false
    const { balance_money = '0', min_buy_money = '0' } = order.value ?? {}
    return toCents(computedPayMoney.value) + toCents(balance_money) < toCents(min_buy_money)
  })

  /** How much of the balance the order can take. */
  const balanceDeduct = computed(() => {
    const { order_money = '0', member_account } = order.value ?? {}
    const cents = Math.min(toCents(order_money), toCents(member_account?.balance_total))
    return cents > 0 ? formatCents(cents) : '0'
  })

  const selectAddress = () => openAddressBook(choices.value.delivery.delivery_type === 'local')

  function verify() {
    const fault = order.value && faultOf(order.value, choices.value, local.value)
    if (fault) showToast({ title: fault })
    return !fault
  }

  /** Everything about the order. Absent while the order form is incomplete, which the customer has been told. */
  function submission() {
    const system_form = hasForm ? order.value?.system_form : undefined
    const answers = system_form && form.value?.verify()
    if (answers === false || !order.value) return undefined
    const form_data = system_form && answers && { form_id: system_form.id, form_data: answers }
    return { ...fields(), ...added?.fields(order.value), form_data }
  }

  /** The customer can mend some reasons in his address book. */
  async function explain(message: string, error_code: number) {
    if (![10, 12].includes(error_code)) return showToast({ title: message })
    const agreed = await showModal({ title: '订单未创建', content: message, confirmText: '去设置' })
    if (agreed && !isLeft()) selectAddress()
  }

  /** Leads on from an order that exists: to the others when it is settled outside of the app, else to the pay result. */
  function showOutcome() {
    if (isLeft()) return
    const { is_pay, settle_type_id } = choices.value
    if (is_pay === 0 && hasToPay()) {
      showToast({ title: '交易成功' })
      proposal.leadTo(`/pages/order/list/list${settle_type_id === 1 ? '?status=waitpay' : ''}`)
    }
    if (proposal.route.value) return redirectTo(proposal.route.value, {}, 'redirectTo')
    paySource.set('')
    openPayResult(out_trade_no.value)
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

  /** What the customer sees of his order and agrees to. */
  function terms() {
    const { balance_money, member_address, shop_goods_list } = order.value ?? {}
    const goods = shop_goods_list?.goods_list.map(({ sku_id, num }) => [sku_id, num])
    return JSON.stringify([computedPayMoney.value, balance_money, member_address, goods])
  }

  const tellChange = () => showToast({ title: '订单有变化，请核对后重新提交' })

  /**
   * Prices, the cart and the address may have changed since the last calculation, and the way to settle the order since it
   * was submitted. Tells the customer if they have.
   */
  async function isUnchanged(isPaidHere: boolean) {
    const seen = terms()
    if (!(await settled())) return false
    await proposal.orderCalculate()
    if (!(await settled())) return false
    if (terms() === seen && Boolean(choices.value.is_pay) === isPaidHere) return true
    tellChange()
    void proposal.reload()
    return false
  }

  /** The customer has confirmed the payment of an order that doesn't exist yet. */
  async function confirm() {
    if (!(await isUnchanged(true)) || !(await orderCreate())) return undefined
    if (hasToPay()) return out_trade_no.value
    showOutcome()
    return undefined
  }

  /** Creates an order that is settled outside of the app. */
  async function orderUnpaid() {
    // Whoever left now would not hear of his order.
    const releaseBackKey = holdBackKey(() => true, screen)
    try {
      if (!(await isClear())) return
      const exists =
        isOrdered.value ||
        ((await settled()) && (await isUnchanged(false)) && !isLeft() && (await orderCreate()))
      if (exists) showOutcome()
    } finally {
      releaseBackKey()
    }
  }

  const ownPayment = {
    paySource: '',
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
    if (pay_status) return openPayResult(tradeNo)
    orderedMoney.value = pay_money
    await payment.open({ ...ownPayment, confirm: () => tradeNo })
  }

  /** Lets the shop check the order, and the customer pay it. */
  async function checkAndPay() {
    if (!(await isClear()) || isLeft()) return
    if (out_trade_no.value) return payOrder(out_trade_no.value)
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
    if (!choices.value.is_pay) return tellChange()
    if (!verify()) return
    await payment.open({
      ...ownPayment,
      balance: {
        isBalance: () => choices.value.is_balance,
        balanceDeduct,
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

  return {
    ...proposal,
    goodsMoney,
    computedPayMoney,
    isOrderMinBuyMoney,
    selectAddress,
    openChoosePayment,
    orderUnpaid,
  }
}
