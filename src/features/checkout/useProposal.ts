import { ref, shallowRef, watch, type Ref } from 'vue'
import { chosenStore, ownLocation } from '@/features/stores/chosenStore'
import { readAs } from '@/platform/json'
import { newestOnly } from '@/platform/newest'
import { useScreen } from '@/platform/screens'
import { refused, request } from '@/services/request'
import { currentLogin } from '@/services/session'
import { useLoad } from '@/ui/states/useLoad'
import { askForAddress } from './askForAddress'
import type { Choices } from './choices'
import { noOrderMoney } from './contract'
import { isPickup } from './delivery'
import { deliveryHours, timeFor } from './deliveryHours'
import type { CheckoutKind, Proposal } from './kind'
import { useChoices } from './useChoices'

/**
 * The shop's proposal for what `subject` names, and the customer's choices, by which the shop calculates it. The proposal is
 * loaded whenever the screen shows, but stays as it is while the customer submits it, and once it is ordered.
 */
export function useProposal<Terms extends object>(
  kind: CheckoutKind<Terms>,
  subject: object | undefined,
  isOrdered: Readonly<Ref<boolean>>,
  isSubmitting: Readonly<Ref<boolean>>,
) {
  const { endpoints } = kind
  const screen = useScreen()
  const proposal: Ref<Proposal<Terms> | undefined> = ref()
  const hours = shallowRef(deliveryHours(undefined, 0))
  const wishes = useChoices(kind, `${endpoints.create.path}-${JSON.stringify(subject)}`)
  const { choices } = wishes

  /** The shop has calculated the order. Its proposal alone doesn't know the choices. */
  const isPriced = ref(false)
  /** The sums aren't those of the choices, because the shop still calculates them, or couldn't. */
  const isOutdated = ref(false)
  /** The load or calculation that counts. */
  let underWay: Promise<unknown> = Promise.resolve()

  const ordered = () => ({
    ...subject,
    ...ownLocation.get(),
    default_store_id: chosenStore.get()?.store_id || undefined,
  })

  function propose() {
    const reply = request(endpoints.payment, ordered())
    underWay = reply
    return reply
  }
  const load = useLoad(propose, {
    lazy: !subject,
    membersOnly: true,
    when: () => !isOrdered.value && !isSubmitting.value,
    // The customer of an order that was made stays, whomever a salesman serves next.
    stays: () => isOrdered.value,
    loaded: begin,
  })
  watch(currentLogin, () => {
    if (load.data !== undefined) return
    wishes.forget()
    proposal.value = undefined
    isPriced.value = false
  })

  function begin({ data, timestamp }: { data: Proposal<Terms>; timestamp: number }) {
    if (isOrdered.value) return
    const { express_type, local_config, shop_goods_list: shop } = data
    proposal.value = {
      ...data,
      // The sums stay until the shop has calculated the new ones.
      ...(proposal.value && readAs(proposal.value, noOrderMoney)),
      is_virtual: kind.is_virtual ?? data.is_virtual,
      shop_goods_list: {
        ...shop,
        express_type: express_type ?? shop.express_type,
        local_config: local_config ?? shop.local_config,
      },
    }
    const { info } = proposal.value.shop_goods_list.local_config
    hours.value = deliveryHours(info, timestamp, kind.delivery?.comesLater)
    wishes.begin(proposal.value)
    if (kind.hasConditions) void askForAddress(data, screen)
    void calculate()
  }

  /** What every request about the order tells. The customer's own address is the one in his address book. */
  function fields() {
    const { member_address, ...rest } = choices.value
    const needsContact = proposal.value?.is_virtual || isPickup({ name: rest.delivery.delivery_type })
    return {
      ...ordered(),
      ...rest,
      // An order tells them as `freeGoodsMap`.
      tradeUps: undefined,
      member_address: needsContact ? member_address : undefined,
    }
  }

  const calculation = newestOnly()
  /** The second calculation in succession leaves the coupon as it is, so that this comes to an end. */
  async function price(isSecond = false): Promise<void> {
    const isNewest = calculation()
    const { buyer_ask_delivery_time } = choices.value
    choices.value = {
      ...choices.value,
      buyer_ask_delivery_time: timeFor(hours.value, buyer_ask_delivery_time),
    }
    const reply = await request(endpoints.calculate, fields())
    if (!isNewest() || isOrdered.value) return
    const hasFailed = refused(reply)
    // Sums without the coupon that counts now are never shown.
    const coupons = hasFailed || isSecond ? undefined : reply.data?.shop_goods_list?.coupon_list
    if (coupons && wishes.takeCoupon(coupons)) return price(true)
    isOutdated.value = hasFailed
    if (hasFailed || !reply.data || !proposal.value) return
    const { shop_goods_list, ...money } = reply.data
    Object.assign(proposal.value, money)
    Object.assign(proposal.value.shop_goods_list, shop_goods_list)
    isPriced.value = true
    wishes.keepOffered(proposal.value)
  }
  const calculate = () => (underWay = price())

  /** Changes choices that cost nothing. */
  function set(changes: Partial<Choices>) {
    if (!isOrdered.value) wishes.set(changes)
  }

  /** Changes choices that the shop has to calculate. */
  async function choose(changes: Partial<Choices>) {
    if (isOrdered.value) return
    wishes.set(changes)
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
    return !isOutdated.value
  }
  /** The same for what the order costs by now. */
  async function refreshed() {
    // No calculation tells the points.
    const reply = kind.points && (await propose())
    if (reply && refused(reply)) return false
    if (reply) begin(reply)
    else void calculate()
    return settled()
  }
  /** With a second try for what has failed before. */
  const isCurrent = async () => (await settled()) || refreshed()

  return {
    load,
    proposal,
    choices,
    chosen: wishes.chosen,
    hours,
    isPriced,
    isOutdated,
    isOrdered,
    fields,
    refreshed,
    isCurrent,
    set,
    choose,
  }
}
