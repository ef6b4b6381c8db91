import { computed, watch } from 'vue'
import { usePayment } from '@/features/payment/usePayment'
import { useCustomerCheck } from '@/features/served/servedCustomer'
import { whileCovered } from '@/platform/dialogs'
import { isOnTop, onShow, useScreen, useStillHere } from '@/platform/screens'
import { cart } from '@/services/cart'
import { request } from '@/services/request'
import { customerKey, servedCustomer } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import type { CheckoutKind, Proposal } from './kind'
import { noteListed, ordinaryListing } from './sent/listing'
import { useLastOrder } from './sent/useLastOrder'
import { usePlacedOrder } from './sent/usePlacedOrder'
import { useSentOrder } from './sent/useSentOrder'
import { useAgreement } from './useAgreement'
import { useIsAgent } from './useIsAgent'
import { useOrderMoney } from './useOrderMoney'
import { useOrderSeed } from './useOrderSeed'
import { useProposal } from './useProposal'
import { useSubmission } from './useSubmission'

/**
 * A checkout, from the shop's proposal to the payment. When the customer submits the order, `agree` asks for consent to special
 * conditions. Before accepting the consent, it calls `verify`, which tells the customer what is still missing.
 */
export function useCheckout<Terms extends object>(
  kind: CheckoutKind<Terms>,
  agree?: (proposal: Proposal<Terms>, verify: () => boolean) => Promise<boolean>,
) {
  const { endpoints } = kind
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  const payment = usePayment()
  const checkCustomer = useCustomerCheck(() => true)
  const { run: submit, busy } = useAction(submitOrder)

  const sentOrder = useSentOrder()
  const { sent, send, findOut } = sentOrder
  const { hasLast, checkLastOrder } = useLastOrder(sentOrder)
  const isSent = computed(() => sent.value !== undefined)
  const seed = useOrderSeed(kind, hasLast)
  const purchase = useProposal(kind, seed, isSent, busy)
  const { proposal, choices, destination } = purchase
  const isAgent = useIsAgent(proposal)
  const money = useOrderMoney(kind, purchase)
  const { agreement, shownSum } = useAgreement(kind, { ...purchase, ...money })
  const { invoice, selectAddress, verify, submission, explain } = useSubmission(kind, purchase)

  const ownPayment = {
    paySource: kind.payment?.paySource ?? '',
    payMoney: money.computedPayMoney,
    subjects: kind.payment?.name && [kind.payment.name({ ...seed })],
    changed: (pay_money: string) => (money.orderedMoney.value = pay_money),
    endsScreen: true,
  } as const
  const placed = usePlacedOrder(kind, sent, proposal, (tradeNo, pay_money) => {
    money.orderedMoney.value = pay_money
    return payment.open({ ...ownPayment, exists: true, confirm: () => tradeNo })
  })

  /** Takes an order through consent, check, calculation, creation and payment. If it was sent already, continues from there. */
  async function submitOrder(): Promise<unknown> {
    if (sent.value) {
      if (!sent.value.isMade) await findOut()
      return sent.value && placed.goOn()
    }
    if (!(await checkLastOrder())) return

    // The customer may submit before the shop's first calculation has arrived.
    if (!purchase.isPriced.value) await purchase.settled()
    const matchesAgreed = agreement()
    if (agree && proposal.value && !(await agree(proposal.value, verify))) return
    if (!money.isPaidHere()) {
      return whileCovered('提交中...', async () => {
        if (await create(matchesAgreed)) ifStillHere(placed.showOutcome)
      })
    }

    if (!(await checkWithShop())) return
    if (!matchesAgreed()) return destination.tellChange()
    if (!verify()) return
    const matchesShown = agreement()
    const useBalance = () => purchase.choose({ is_balance: 1 - choices.value.is_balance })
    await payment.open({
      ...ownPayment,
      balance: {
        isBalance: () => choices.value.is_balance,
        balanceDeduct: money.balanceDeduct,
        useBalance,
      },
      async confirm() {
        // The customer may have ordered the same in another tab since the popup opened. No calculation would show that.
        if (!(await checkLastOrder()) || !(await create(matchesShown))) return undefined
        if (placed.isPayable()) return sent.value?.answer
        ifStillHere(placed.showOutcome)
        return undefined
      },
    })
    // The balance is only shown and confirmed in the payment popup. When that has closed, the balance is no longer used.
    if (choices.value.is_balance && isOnTop(screen)) await useBalance()
  }

  /** Whether the shop would take the order. If not, the customer is told why. */
  async function checkWithShop() {
    const fields = (await purchase.ensureCalculated()) && submission()
    if (!fields) return false
    const reply = endpoints.verify && (await request(endpoints.verify, fields))
    if (!isOnTop(screen)) return false
    if (!reply || reply.code >= 0) return true
    void explain(reply)
    return false
  }

  /** Creates the order as agreed. Resolves with whether the shop has it. If not, the customer reads why. */
  async function create(isUnchanged: () => boolean) {
    const agreedSum = shownSum()
    // Prices, the cart and the customer's address may have changed since.
    const [isCalculated, listing] = await Promise.all([purchase.recalculate(), noteListed(place())])
    // Asked last, as a salesman's customer may change while the shop calculates.
    if (!isCalculated || !(await checkCustomer())) return false
    if (!isUnchanged() || shownSum() !== agreedSum) return destination.tellChange()
    const fields = isOnTop(screen) && verify() && submission()
    if (!fields) return false
    const order = { listing, hasToPay: money.hasToPay(), settledAs: money.settledAs() }
    const refusal = await send(order, () => request(endpoints.create, fields))
    if (refusal) void explain(refusal)
    return sent.value?.isMade === true
  }

  /** Where the shop will list the order. */
  function place() {
    const { shop_goods_list, timestamp = 0, is_agent } = proposal.value ?? {}
    const isPromotion = is_agent === undefined
    const ordinary = ordinaryListing(shop_goods_list?.goods_list ?? [], timestamp, customer(), isPromotion)
    const own = kind.listing?.({ ...proposal.value, ...seed })
    return own ? { shownAt: ordinary.shownAt, proposed: timestamp, ...own } : ordinary
  }

  /** The name of the customer for whom a salesman orders; absent when the order is the user's own. */
  function customer() {
    const served = servedCustomer.get()
    if (!isAgent.value || (served && !customerKey(served))) return undefined
    return served?.nickname ?? ''
  }

  watch(
    () => sent.value?.isMade,
    (isMade) => {
      if (isMade && kind.ordered?.removesSeed) kind.seed.remove?.()
      if (isMade) void cart.updateCart()
    },
  )
  // After a reload, the screen is empty while an order is in doubt. So the app looks for the order at once, and says so.
  if (sent.value?.isMade === false) void submit()
  onShow(() => {
    // A payment under way opens its result by itself, as soon as the provider says how it went.
    if (sent.value?.isMade && !busy.value) void placed.comeBack()
  })

  const isInDoubt = computed(() => sent.value?.isMade === false && !busy.value)
  const note = computed(() => {
    if (isInDoubt.value) return '订单可能已提交，请点右侧按钮查询'
    if (sent.value) return sent.value.isMade && sent.value.hasToPay ? '订单已提交，请完成支付' : ''
    const least = proposal.value?.min_buy_money ?? ''
    return money.isOrderMinBuyMoney.value ? `(订单不得小于${least}元)` : ''
  })

  return {
    ...purchase,
    ...money,
    /** There is nothing to order. */
    isEmpty: !seed,
    isAgent,
    invoice,
    isInDoubt,
    note,
    selectAddress,
    submit,
    busy,
  }
}
