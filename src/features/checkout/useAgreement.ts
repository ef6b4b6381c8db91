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
 * Makes sure that an order is created as the customer saw it when submitting it: prices, the cart, the address and the way to
 * settle the order may have changed since.
 */
export function useAgreement<Terms extends object>(
  { points, isGift }: Pick<CheckoutKind<Terms>, 'points' | 'isGift'>,
  { proposal, choices, current, destination, isPriced, isOutdated, shownMoney, isPaidHere }: Purchase<Terms>,
) {
  /**
   * All that the customer sees of the order, as a text to compare. It leaves out what the balance pays, as that is chosen in the
   * payment popup. The next time, the shop may list the same goods in a different order, and write the same sum differently.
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
      // Changes when a salesman gets a different customer, but not when the phone first learns who the customer is.
      currentCustomer(),
      isPaidHere(),
      goods.sort(),
      place,
      buyer_ask_delivery_time && current().buyer_ask_delivery_time,
      points?.(proposal.value),
      withSums && Object.values(readAs(proposal.value, noOrderParts)).map((sum) => toCents(sum)),
    ])
  }

  /** The sum that the customer sees, and what the balance pays besides. */
  const shownSum = () => `${shownMoney.value}-${toCents(proposal.value?.balance_money)}`

  /** Notes what the customer sees, and so agrees to. The returned function says whether that is still the same. */
  function agreement() {
    // If the sums on the screen are outdated, the customer sees the new ones in the payment popup. A gift shows no sums.
    const withSums = !isGift && ((isPriced.value && !isOutdated.value) || !isPaidHere())
    const agreed = seen(withSums, destination.submitted())
    return () => seen(withSums) === agreed
  }

  return { agreement, shownSum }
}
