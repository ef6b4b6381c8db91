import type { Ref } from 'vue'
import { readAs } from '@/platform/json'
import { toCents } from '@/services/money'
import { currentCustomer } from '@/services/session'
import { noOrderParts } from './contract'
import type { CheckoutKind } from './kind'
import { tickedWith } from './tradeUps'
import type { useProposal } from './useProposal'

type Purchase<Terms extends object> = ReturnType<typeof useProposal<Terms>> & {
  shownMoney: Readonly<Ref<string>>
  isPaidHere: () => boolean
}

/**
 * Sees to it that an order is made as its customer has seen it when he submitted it: prices, the cart and his address may
 * have changed since, and the way to settle it.
 */
export function useAgreement<Terms extends object>(
  { points, isGift }: Pick<CheckoutKind<Terms>, 'points' | 'isGift'>,
  { proposal, choices, current, destination, isPriced, isOutdated, shownMoney, isPaidHere }: Purchase<Terms>,
) {
  /**
   * All that he sees of his order, but for what the balance changes, which he chooses in the payment popup. The shop may tell the
   * same goods in another order the next time, and write a sum in another way.
   */
  function seen(withSums: boolean, place = destination.present()) {
    if (!proposal.value) return ''
    const { tradeUps, buyer_ask_delivery_time } = choices.value
    const goods = proposal.value.shop_goods_list.goods_list.map((line) => [
      line.sku_id,
      line.num,
      tickedWith(line, tradeUps)
        .map(({ goods_id, num, goods_total }) => [goods_id, num, toCents(goods_total)])
        .sort(),
    ])
    return JSON.stringify([
      // Changes with the customer, but not when the phone first learns who he is.
      currentCustomer(),
      isPaidHere(),
      goods.sort(),
      place,
      buyer_ask_delivery_time && current().buyer_ask_delivery_time,
      points?.(proposal.value),
      withSums && Object.values(readAs(proposal.value, noOrderParts)).map((sum) => toCents(sum)),
    ])
  }

  /** The sum that he sees, and what the balance pays of it. */
  const shownSum = () => `${shownMoney.value}-${toCents(proposal.value?.balance_money)}`

  /** He agrees to what he sees. What this returns tells whether that is still the same. */
  function agreement() {
    // The payment popup shows what his last choice costs. Of a gift he sees no sums.
    const withSums = !isGift && ((isPriced.value && !isOutdated.value) || !isPaidHere())
    const agreed = seen(withSums, destination.submitted())
    return () => seen(withSums) === agreed
  }

  return { agreement, shownSum }
}
