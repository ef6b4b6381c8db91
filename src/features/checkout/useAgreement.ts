import type { Ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import type { Reply } from '@/services/endpoint'
import { refused } from '@/services/request'
import { servedCustomer } from '@/services/session'
import type { CheckoutKind, Proposal } from './kind'
import { useServed } from '@/features/served/servedCustomer'

interface Purchase<Terms extends object> {
  proposal: Readonly<Ref<Proposal<Terms> | undefined>>
  shownMoney: Readonly<Ref<string>>
  isPaidHere: () => boolean
  recalculated: () => Promise<boolean>
  propose: () => Promise<Reply<Proposal<Terms>>>
  reload: () => Promise<void>
}

/**
 * Sees to it that an order is made as its customer has confirmed it: prices, the cart and his address may have changed
 * since, and the way to settle it.
 */
export function useAgreement<Terms extends object>(
  { agreed }: Pick<CheckoutKind<Terms>, 'agreed'>,
  { proposal, shownMoney, isPaidHere, recalculated, propose, reload }: Purchase<Terms>,
) {
  const isStillServed = useServed(() => true)
  const sumsOf = (proposed?: Proposal<Terms>) => String(proposed && agreed?.sums(proposed))

  /** All that the customer sees of his order and agrees to. */
  function seen(isPaid = isPaidHere()) {
    const { balance_money, member_address, shop_goods_list } = proposal.value ?? {}
    const goods = shop_goods_list?.goods_list.map(({ sku_id, num }) => [sku_id, num])
    return JSON.stringify([
      servedCustomer.get()?.username,
      isPaid,
      shownMoney.value,
      balance_money,
      member_address,
      goods,
      sumsOf(proposal.value),
    ])
  }

  /** Whether the shop still proposes what its calculation doesn't tell; absent when there was no answer. */
  async function isProposed() {
    if (!agreed?.isProposed) return true
    const reply = await propose()
    return refused(reply) ? undefined : sumsOf(reply.data) === sumsOf(proposal.value)
  }

  const tellChange = () => showToast({ title: '订单有变化，请核对后重新提交' })

  /**
   * Whether the order is still what the customer has seen. If not, or if the shop can't say so, he is told, and has to
   * confirm it anew.
   */
  async function isUnchanged(confirmed: string) {
    if (proposal.value?.is_agent && !(await isStillServed())) return false
    if (!(await recalculated())) return false
    const isSame = await isProposed()
    if (isSame === undefined) return false
    if (isSame && seen() === confirmed) return true
    tellChange()
    void reload()
    return false
  }

  return { seen, isUnchanged, tellChange }
}
