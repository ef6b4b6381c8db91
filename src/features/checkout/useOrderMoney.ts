import { computed, ref } from 'vue'
import { shareOf } from '@/features/payment/balance'
import { formatCents, toCents } from '@/services/money'
import type { CheckoutKind } from './kind'
import { tradeUpTotal } from './tradeUps'
import type { useProposal } from './useProposal'

type Purchase<Terms extends object> = Pick<
  ReturnType<typeof useProposal<Terms>>,
  'proposal' | 'choices' | 'isPriced' | 'isSent'
>

/** What an order costs, and how much of that the customer pays in the app. */
export function useOrderMoney<Terms extends object>(
  { payment, isOrdinary, isGift }: Pick<CheckoutKind<Terms>, 'payment' | 'isOrdinary' | 'isGift'>,
  { proposal, choices, isPriced, isSent }: Purchase<Terms>,
) {
  /** What the shop wants for the order once it exists. It replaces the calculated sum. */
  const orderedMoney = ref<string>()
  /** What is left to pay, including the trade-up goods. */
  const computedPayMoney = computed(() => {
    if (orderedMoney.value !== undefined || !proposal.value) return orderedMoney.value ?? '0.00'
    const { pay_money, shop_goods_list } = proposal.value
    const { cents } = tradeUpTotal(shop_goods_list.goods_list, choices.value.tradeUps)
    return formatCents((toCents(pay_money) || 0) + cents)
  })

  /** The same sum as the customer sees it: empty until the shop has calculated the order. */
  const shownMoney = computed(() => (isPriced.value && !isGift ? computedPayMoney.value : ''))

  /** The customer pays in the app. Confirming the payment in the popup creates the order, which is then paid. */
  const isPaidHere = () =>
    choices.value.is_pay !== 0 && (!proposal.value || payment?.isDue?.(proposal.value) !== false)
  const hasToPay = () => isPaidHere() && toCents(computedPayMoney.value) > 0
  /** The order's type of settlement if there is something to pay outside of the app; otherwise 0. */
  const settledAs = () =>
    (choices.value.is_pay === 0 && toCents(computedPayMoney.value) && choices.value.settle_type_id) || 0

  /** The order is below the shop's minimum sum. */
  const isOrderMinBuyMoney = computed(() => {
    if (!isOrdinary || isSent.value || !isPriced.value) return false
    const { balance_money = '0', min_buy_money = '0' } = proposal.value ?? {}
    return toCents(computedPayMoney.value) + toCents(balance_money) < toCents(min_buy_money)
  })

  /** How much of the balance the order can take. */
  const balanceDeduct = computed(() => {
    if (!proposal.value) return '0'
    const { order_money, member_account } = proposal.value
    const limit = payment?.limit?.(proposal.value) ?? order_money
    const { deduction } = shareOf(toCents(limit), toCents(member_account.balance_total))
    return toCents(order_money) > 0 && deduction ? formatCents(deduction) : '0'
  })

  return {
    orderedMoney,
    computedPayMoney,
    shownMoney,
    isPaidHere,
    hasToPay,
    settledAs,
    isOrderMinBuyMoney,
    balanceDeduct,
  }
}
