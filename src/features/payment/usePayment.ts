import { computed, reactive, ref, toValue, type MaybeRefOrGetter } from 'vue'
import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { holdBackKey, onShow, useScreen, useStillHere } from '@/platform/screens'
import { failedText, request } from '@/services/request'
import { currentCustomer, currentLogin } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { openPopup } from '@/ui/popups/openPopup'
import { useLoad } from '@/ui/states/useLoad'
import { balanceConfig, payTypes } from './contract'
import { payTrade } from './pay'
import { doubtfulPayments, findPayments, keepNumber, numberBeingConfirmed } from './paymentsUnderWay'
import { findUnreadPayment, openPayResult, unreadResultOn } from './payResult'
import { payFlag, paySource, type PaySource } from './paySource'
import { acceptedPayTypes } from './payTypes'
import QxPayment from './qx-payment.vue'

interface PaymentOptions {
  /** What is paid for: "" for orders. Decides where the pay result leads. */
  paySource: PaySource
  /** The amount due. The open popup follows its changes. */
  payMoney: MaybeRefOrGetter<string | number>
  /** Offers the customer's balance, where the shop allows it. */
  balance?: {
    isBalance: MaybeRefOrGetter<boolean | number>
    /** How much of it can be used. */
    balanceDeduct: MaybeRefOrGetter<string | number>
    /** Switches it on or off. The customer can't confirm before this is done. */
    useBalance: () => unknown
  }
  /**
   * Called when the customer has confirmed. Returns the trade number to pay, and may create the order for it. `tradeNumberFor`
   * chooses a number that is safe for another try. If there is none, nothing is paid, and `confirm` has shown the user why.
   */
  confirm: () => string | undefined | Promise<string | undefined>
  /** Called when the shop wants a different sum, which the customer now has to confirm. */
  changed?: (pay_money: string) => void
  /**
   * Names what is paid for, such as an `orderName` or "membercard". If a payment for one of these is being confirmed, the
   * customer sees its result instead.
   */
  subjects?: readonly string[]
  /** The order exists already, so the customer may leave before `confirm` is done. */
  exists?: boolean
  /** After the payment, nothing is left to do on the screen, so the result replaces it. */
  endsScreen?: boolean
}

/**
 * Takes the money for orders, recharges and cards, in a popup above the screen:
 *
 *     const payment = usePayment()
 *     const confirm = () => tradeNumberFor(subjects, price, createOrder)
 *     void payment.open({ paySource: 'membercard', payMoney: price, subjects, confirm })
 *
 * The customer chooses how to pay and confirms. "支付中..." then covers the screen until the payment has been handed to the
 * provider. The pay result follows, unless the connection was lost: then the customer is still on the screen and can open the
 * popup again. `open` resolves when all that is over.
 */
export function usePayment() {
  const screen = useScreen()
  const ifStillHere = useStillHere()
  // Loaded before the popup opens, so that it is complete at once.
  const types = useLoad(() => request(payTypes), { once: true })
  const balanceRule = useLoad(() => request(balanceConfig, {}), { once: true })

  const payTypeList = computed(() =>
    types.data || types.failure !== undefined ? acceptedPayTypes(types.data?.pay_type) : undefined,
  )
  /** The `type` that the customer chose last on this screen. */
  const chosen = ref('')
  const payType = computed(
    () => payTypeList.value?.find(({ type }) => type === chosen.value) ?? payTypeList.value?.[0],
  )

  const offeredBalance = ({ balance }: PaymentOptions) =>
    balance && balanceRule.data?.balance_show
      ? {
          isBalance: Boolean(Number(toValue(balance.isBalance))),
          balanceDeduct: toValue(balance.balanceDeduct),
          useBalance: balance.useBalance,
        }
      : undefined

  /** Whether the shop has the order. */
  let isMade = false

  /**
   * Lets the customer confirm a payment, and pays it. If the shop wants a sum other than the confirmed one, resolves with the
   * payment that has to be confirmed next.
   */
  async function take(
    payment: PaymentOptions,
    doubtful: readonly string[],
  ): Promise<PaymentOptions | undefined> {
    const isConfirmed = await ifStillHere(() =>
      openPopup(
        QxPayment,
        reactive({
          payMoney: computed(() => toValue(payment.payMoney)),
          payTypeList,
          payType: computed(() => payType.value?.type),
          balance: computed(() => offeredBalance(payment)),
          onChoose: (type: string) => (chosen.value = type),
        }),
      ),
    )
    if (!isConfirmed) return undefined
    const money = toValue(payment.payMoney)
    paySource.set(payment.paySource)
    payFlag.set(1)
    showLoading({ title: '支付中...', mask: true })
    // A customer who left now wouldn't hear that the order was created and has to be paid.
    const releaseBackKey = payment.exists ? undefined : holdBackKey(() => true, screen)
    function uncover() {
      releaseBackKey?.()
      hideLoading()
    }
    try {
      const tradeNo = await payment.confirm()
      isMade ||= Boolean(tradeNo)
      if (tradeNo && payment.subjects) keepNumber(tradeNo, payment.subjects)
      const due =
        tradeNo &&
        (await payTrade(tradeNo, { ...payment, money, payType: payType.value, doubtful, uncover }, screen))
      if (!due) return undefined
      payment.changed?.(due)
      showToast({ title: '支付金额有变化，请重新确认' })
      return { ...payment, balance: undefined, payMoney: due, confirm: () => tradeNo }
    } finally {
      uncover()
    }
  }

  const { run: open, busy } = useAction(async (payment: PaymentOptions) => {
    const user = currentCustomer()
    const login = currentLogin()
    if (!(await findPayments())) return showToast({ title: failedText })
    // With `endsScreen`, subjects come from a checkout. Its order is new, so earlier payments for the same goods don't matter.
    const subjects = (payment.endsScreen ? undefined : payment.subjects) ?? []
    // For what exists already, `payTrade` asks the shop whether it is paid.
    const known =
      numberBeingConfirmed(subjects) ?? (payment.exists ? undefined : await findUnreadPayment(subjects))
    if (known) {
      paySource.set(payment.paySource)
      return ifStillHere(() => openPayResult(known, { above: true }))
    }
    // Money for one of these may arrive while the customer confirms.
    const doubtful = payment.exists ? [] : doubtfulPayments(subjects).map(({ out_trade_no }) => out_trade_no)
    isMade = payment.exists === true
    let next: PaymentOptions | undefined = payment
    while (next && user === currentCustomer()) next = await take(next, doubtful)
    // The popup closes when a salesman switches customers. An order that exists by then needn't be submitted again, only paid.
    if (user !== currentCustomer() && login === currentLogin() && !isMade)
      ifStillHere(() => showToast({ title: '客户已切换，请核对后重新提交' }))
  })

  // The user hasn't seen the result if the phone ended the browser meanwhile, or if a mini program took the payment.
  onShow(() => {
    const tradeNo = unreadResultOn(screen)
    if (tradeNo && !busy.value) openPayResult(tradeNo, { above: true })
  })

  return { open, busy }
}
