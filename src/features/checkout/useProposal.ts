import { computed, onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import { chosenStore, ownLocation } from '@/features/stores/chosenStore'
import { readAs } from '@/platform/json'
import { newestOnly } from '@/platform/newest'
import { startRetries } from '@/platform/retries'
import { isOnTop, useScreen } from '@/platform/screens'
import { inquire, request, toastIfFailed } from '@/services/request'
import { currentCustomer } from '@/services/session'
import { useLoad } from '@/ui/states/useLoad'
import { choicesFor, noChoices, type Choices } from './choices'
import { noOrderMoney, type OrderPaymentData, type UsableCoupon } from './contract'
import { askForAddress } from './delivery/askForAddress'
import { isPickup } from './delivery/delivery'
import { deliveryHours, timeFor } from './delivery/deliveryHours'
import { useDestination } from './delivery/useDestination'
import { isDelivered, type CheckoutKind, type Proposal } from './kind'
import { useSettlement } from './useSettlement'
import { useWishes } from './useWishes'

/** The card that the shop recommends, with its charges. */
const cardIn = (proposal?: OrderPaymentData) =>
  JSON.stringify([proposal?.recommend_member_card?.level_name, proposal?.recommend_member_card?.charge_rule])

/** An address without any text is treated as absent. The shop decides whether an address is complete. */
const placeIn = ({ member_address: place }: Partial<OrderPaymentData>) =>
  place?.name || place?.full_address || place?.address ? place : undefined

const idsOf = (coupons: readonly UsableCoupon[]) => coupons.map(({ coupon_id }) => coupon_id).sort()

/**
 * The shop's proposal for what `seed` names, and the customer's choices, from which the shop calculates the order. The proposal
 * loads whenever the screen shows, until the order has been sent. While the customer submits the order, the proposal only loads
 * again for the points or the address.
 */
export function useProposal<Terms extends object>(
  kind: CheckoutKind<Terms>,
  seed: object | undefined,
  isSent: Readonly<Ref<boolean>>,
  isSubmitting: Readonly<Ref<boolean>>,
) {
  const { endpoints } = kind
  const screen = useScreen()
  const proposal: Ref<Proposal<Terms> | undefined> = ref()
  const hours = shallowRef(deliveryHours(undefined, 0))

  const { wishes, wish, keepOffered, follow } = useWishes()
  /** The coupons that can be used, the best one first. Next time, the shop may list the same coupons in a different order. */
  const coupons = shallowRef<readonly UsableCoupon[]>([])
  const settlement = kind.isOrdinary
    ? useSettlement(
        () => proposal.value !== undefined && isDelivered(kind, proposal.value),
        () => wishes.value.settle_type_id,
      )
    : undefined
  const choices = computed<Choices>(() =>
    proposal.value
      ? {
          ...choicesFor(kind, proposal.value, coupons.value, wishes.value),
          ...settlement?.settlement.value,
        }
      : noChoices,
  )
  const destination = useDestination(kind, proposal, choices, isSubmitting)

  /** The shop has calculated the order with the customer's choices. The proposal alone ignores them. */
  const isPriced = ref(false)
  /** The sums don't include the customer's last choice, because the shop is still calculating or has failed to. */
  const isOutdated = ref(false)
  /** The last calculation has failed. */
  let hasFailed = false
  /** The last calculation had no answer, so the shop is asked again. */
  let isLost = false
  /**
   * Whether the shop's calculations return an address. If so, the address for local delivery comes from them, not from the
   * proposal.
   */
  let calculatesAddress: boolean | undefined
  /** The latest load or calculation. */
  let underWay: Promise<unknown> = Promise.resolve()

  const ordered = () => ({
    ...seed,
    ...ownLocation.get(),
    default_store_id: chosenStore.get()?.store_id || undefined,
  })

  function propose() {
    const reply = request(endpoints.payment, ordered())
    underWay = reply
    return reply
  }
  const load = useLoad(propose, {
    lazy: !seed,
    membersOnly: true,
    when: () => !isSent.value && !isSubmitting.value,
    // An order that was sent stays on the screen, whichever customer the salesman serves next.
    stays: () => isSent.value,
    loaded: begin,
  })
  watch(currentCustomer, () => {
    if (load.data !== undefined) return
    proposal.value = undefined
    isPriced.value = false
    destination.forget()
  })

  function begin({ data, timestamp }: { data: Proposal<Terms>; timestamp: number }) {
    if (isSent.value) return
    const { express_type, local_config, shop_goods_list: shop } = data
    follow()
    const former = proposal.value
    // The customer's choice only applies to the former card, at its former charges.
    if (cardIn(former) !== cardIn(data)) {
      wish({ is_open_card: undefined, member_card_unit: undefined })
    }
    proposal.value = {
      ...data,
      member_address: placeIn(data),
      timestamp,
      // The former sums stay until the shop has calculated new ones.
      ...(former && readAs(former, noOrderMoney)),
      is_virtual: kind.is_virtual ?? data.is_virtual,
      shop_goods_list: {
        ...shop,
        express_type: express_type ?? shop.express_type,
        local_config: local_config ?? shop.local_config,
      },
    }
    if (former && calculatesAddress && choices.value.delivery.delivery_type === 'local') {
      proposal.value.member_address = former.member_address
    }
    const { info } = proposal.value.shop_goods_list.local_config
    hours.value = deliveryHours(info, timestamp, kind.delivery?.comesLater)
    offer(shop.coupon_list)
    keepOffered(proposal.value.shop_goods_list.goods_list)
    if (kind.isOrdinary) void askForAddress(data, screen)
    void calculate()
  }

  function offer(offered: readonly UsableCoupon[]) {
    if (idsOf(offered).join() !== idsOf(coupons.value).join()) coupons.value = offered
  }

  /** The choices at this moment. Unless the customer has chosen a time of delivery, it is the present time, which moves on. */
  const current = (): Choices => ({
    ...choices.value,
    buyer_ask_delivery_time: timeFor(hours.value, choices.value.buyer_ask_delivery_time),
  })

  /** The fields of every request about the order. For deliveries, the shop takes the address from the customer's address book. */
  function fields() {
    const { member_address, ...rest } = current()
    const needsContact = proposal.value?.is_virtual || isPickup({ name: rest.delivery.delivery_type })
    return {
      ...ordered(),
      ...rest,
      // When the order is submitted, `freeGoodsMap` has them.
      tradeUps: undefined,
      member_address: needsContact ? member_address : undefined,
    }
  }

  const calculation = newestOnly()
  const retries = startRetries(() => {
    if (isLost && proposal.value && !isSent.value && isOnTop(screen)) void calculate(true)
  })
  onScopeDispose(retries.stop)
  /**
   * Has the shop calculate the order. If a `repeated` request is lost again, the customer isn't told a second time. If the answer
   * changes the coupon, the shop calculates once more, but not a third time, so that this comes to an end.
   */
  async function price(repeated = false, isSecond = false): Promise<void> {
    const isNewest = calculation()
    const { coupon } = choices.value
    const reply = await inquire(endpoints.calculate, fields())
    if (!isNewest() || isSent.value) return
    isLost = reply.lost
    if (isLost) retries.lost()
    else retries.answered()
    hasFailed = reply.code < 0
    const userKnows = isLost && repeated
    if (!userKnows) toastIfFailed(reply)
    const offered = hasFailed || !kind.isOrdinary ? undefined : reply.data?.shop_goods_list?.coupon_list
    if (offered) offer(offered)
    // If the coupon has changed, these sums are for the former one. So the shop calculates again before any are shown.
    const hasOtherCoupon = choices.value.coupon.coupon_id !== coupon.coupon_id
    if (offered && !isSecond && hasOtherCoupon) return price(repeated, true)
    if (hasFailed || !reply.data || !proposal.value) return
    const { shop_goods_list, ...rest } = reply.data
    calculatesAddress = 'member_address' in rest
    Object.assign(proposal.value, rest, calculatesAddress && { member_address: placeIn(rest) })
    Object.assign(proposal.value.shop_goods_list, shop_goods_list)
    isPriced.value = true
    isOutdated.value = false
    keepOffered(proposal.value.shop_goods_list.goods_list)
  }
  function calculate(repeated?: boolean) {
    const begun: Promise<void> = price(repeated).then(() => {
      // A newer request that is under way may bring a different destination.
      if (!hasFailed && underWay === begun) destination.learn()
    })
    return (underWay = begun)
  }

  /** Changes choices that don't affect the price. */
  function set(changes: Partial<Choices>) {
    if (!isSent.value) wish(changes)
  }

  /** Changes choices that may affect the price, and has the shop calculate it. */
  async function choose(changes: Partial<Choices>) {
    if (isSent.value) return
    wish(changes)
    if (changes.delivery) destination.forget()
    isOutdated.value = true
    await calculate()
  }

  /** Waits until the sums are those of the choices. Returns false when the shop couldn't calculate them. */
  async function settled() {
    let awaited: typeof underWay | undefined
    while (awaited !== underWay) {
      awaited = underWay
      await awaited
    }
    return !hasFailed
  }
  /** Whether this kind of checkout takes its address from the proposal, because calculations leave it out. */
  const proposesAddress = () => kind.delivery?.toOrdinary && calculatesAddress === false
  /** Takes only the address from a new proposal. Everything else stays as the customer has seen it. */
  async function updateAddress() {
    const reply = await request(endpoints.payment, ordered())
    if (toastIfFailed(reply) || !proposal.value) return false
    proposal.value.member_address = placeIn(reply.data)
    return true
  }
  /** Has the shop calculate the order again, and waits like `settled`. */
  async function recalculate() {
    // Only a proposal includes the points.
    const reply = kind.points && (await propose())
    if (reply && toastIfFailed(reply)) return false
    if (reply) begin(reply)
    else void calculate()
    return (await settled()) && (!proposesAddress() || updateAddress())
  }
  /** Waits like `settled`, but tries once more if the last calculation has failed. */
  const ensureCalculated = async () => (await settled()) || recalculate()

  return {
    load,
    proposal,
    choices,
    current,
    hours,
    destination,
    settlement,
    isPriced,
    isOutdated,
    isSent,
    fields,
    proposesAddress,
    settled,
    recalculate,
    ensureCalculated,
    set,
    choose,
  }
}
