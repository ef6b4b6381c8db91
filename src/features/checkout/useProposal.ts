import { computed, onDeactivated, ref, shallowRef, watch, type Ref } from 'vue'
import { logInFirst } from '@/features/account/openLogin'
import { addressBack } from '@/features/address/addressBook'
import { payFlag } from '@/features/payment/paySource'
import { chosenStore, ownLocation } from '@/features/stores/chosenStore'
import { showToast } from '@/platform/dialogs'
import { useHandedOver } from '@/platform/handedOver'
import { readAs } from '@/platform/json'
import { newestOnly } from '@/platform/newest'
import { onShow, useScreen, useStillHere } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { currentLogin } from '@/services/session'
import { useLoad, type Load } from '@/ui/states/useLoad'
import { askForAddress } from './askForAddress'
import { firstChoices, isOffered, noChoices } from './choices'
import { noOrderMoney, type OrderCreateData } from './contract'
import { isPickup } from './delivery'
import type { CheckoutKind, Proposal } from './kind'
import { deliveryHours, timeFor } from './deliveryHours'
import { useChosen } from './useChosen'
import { useCreation } from './useCreation'

/**
 * The shop's proposal for an order, and the customer's choices, by which the shop calculates it anew. The proposal is
 * loaded whenever the screen shows. What he has chosen stays, as far as it is still offered. `found` is called when an order
 * turns out to exist whose answer got lost.
 */
export function useProposal<Terms extends object>(kind: CheckoutKind<Terms>, found: () => void) {
  const { seed, endpoints, defaults, added } = kind
  const app = useAppState()
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  const creation = useCreation(endpoints, () => {
    if (creation.out_trade_no.value) return found()
    showToast({ title: '订单未提交成功，请重新提交' })
    void load.load()
  })
  const { isOrdered, isUnknown, outcome } = creation

  const proposal: Ref<Proposal<Terms> | undefined> = ref()
  const choices = shallowRef(noChoices)
  const hours = shallowRef(deliveryHours(undefined, 0))
  /** The shop has calculated an order by the customer's choices. Its proposal doesn't know them. */
  const isPriced = ref(false)

  /** Kept with the screen, because another checkout, also in another tab, may store its own seed meanwhile. */
  const subject = useHandedOver<object>('orderSeed', {}, seed.get)
  const ownChoices = useChosen(`${endpoints.create.path}-${JSON.stringify(subject)}`)
  /** The load or calculation that counts. */
  let underWay: Promise<unknown> = Promise.resolve()
  /** The last calculation has failed, so the shown money may be wrong. */
  let isStale = false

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
  const load: Load<Proposal<Terms>> = useLoad(propose, {
    lazy: !subject || isOrdered.value,
    membersOnly: true,
    loaded: begin,
    // What is shown already stays.
    refused: () => proposal.value && !isOrdered.value && showToast({ title: load.failure }),
  })

  function begin({ data: sent, timestamp }: { data: Proposal<Terms>; timestamp: number }) {
    if (isOrdered.value) return
    const { express_type, local_config, shop_goods_list: shop } = sent
    const data = {
      ...sent,
      is_virtual: kind.is_virtual ?? sent.is_virtual,
      shop_goods_list: {
        ...shop,
        express_type: express_type ?? shop.express_type,
        local_config: local_config ?? shop.local_config,
      },
    }
    const { mobile } = data.member_account
    const chosen = ownChoices.of(mobile)
    const shown = proposal.value
    // The sums stay until the shop has calculated the new ones.
    proposal.value = shown ? { ...data, ...readAs(shown, noOrderMoney) } : data
    added?.keep(proposal.value, shown?.shop_goods_list.goods_list ?? [])
    hours.value = deliveryHours(data.shop_goods_list.local_config.info, timestamp, kind.delivery?.comesLater)
    choices.value = {
      ...firstChoices(data, chosen, kind),
      ...defaults?.(data, chosen),
      member_address: { mobile: chosen.member_address?.mobile || mobile },
    }
    if (kind.hasConditions) void askForAddress(data, screen)
    void orderCalculate()
  }

  /** What every request about the order tells. The customer's own address is the one in his address book. */
  function fields(): OrderCreateData {
    const { member_address, ...rest } = choices.value
    const needsContact = proposal.value?.is_virtual || isPickup({ name: rest.delivery.delivery_type })
    return { ...ordered(), ...rest, member_address: needsContact ? member_address : undefined }
  }

  const calculation = newestOnly()
  async function calculate() {
    const isNewest = calculation()
    const { buyer_ask_delivery_time } = choices.value
    choices.value = {
      ...choices.value,
      buyer_ask_delivery_time: timeFor(hours.value, buyer_ask_delivery_time),
    }
    const reply = await request(endpoints.calculate, fields())
    if (!isNewest() || isOrdered.value) return
    isStale = refused(reply)
    isPriced.value ||= !isStale
    if (isStale || !reply.data || !proposal.value) return
    const { shop_goods_list, ...money } = reply.data
    const shop = proposal.value.shop_goods_list
    const former = shop.goods_list
    Object.assign(proposal.value, money)
    Object.assign(shop, shop_goods_list)
    added?.keep(proposal.value, former)
    const { coupon } = choices.value
    if (!isOffered(shop.coupon_list, coupon) && coupon.coupon_id) {
      choices.value = { ...choices.value, coupon: {} }
    }
  }
  const orderCalculate = () => (underWay = calculate())

  /** Changes choices that cost nothing. */
  function set(changes: Partial<OrderCreateData>) {
    if (isOrdered.value) return
    ownChoices.add(changes, proposal.value?.member_account.mobile)
    choices.value = { ...choices.value, ...changes }
  }

  /** Takes back what the customer has added. */
  function removeAdded() {
    if (proposal.value && !isOrdered.value) added?.keep(proposal.value, [])
  }

  /** Changes choices that the shop has to calculate. They may change the price of what was added. */
  async function choose(changes: Partial<OrderCreateData>) {
    if (isOrdered.value) return
    removeAdded()
    set(changes)
    await orderCalculate()
  }

  /** Switches the balance on or off. This changes no prices, and is done where the order can't be seen. */
  async function useBalance() {
    if (isOrdered.value) return
    set({ is_balance: 1 - choices.value.is_balance })
    await orderCalculate()
  }

  /** Waits until the shown money is that of the choices. Returns false when the shop couldn't calculate it. */
  async function settled() {
    let awaited: typeof underWay | undefined
    while (awaited !== underWay) {
      awaited = underWay
      await awaited
    }
    return !isStale
  }
  function recalculated() {
    void orderCalculate()
    return settled()
  }
  /** The same with a second try for what has failed before. */
  const isCurrent = async () => ((await settled()) && load.failure === undefined) || recalculated()

  watch(currentLogin, () => {
    choices.value = noChoices
    proposal.value = undefined
    isPriced.value = false
  })
  onDeactivated(removeAdded)
  onShow(() => {
    addressBack.remove()
    if (creation.out_trade_no.value) return
    if (!app.token) return logInFirst(screen)
    if (subject || isUnknown.value) return
    if (payFlag.get() === 1) return payFlag.remove()
    showToast({ title: kind.missing ?? '未获取到创建订单所需数据！' })
    ifStillHere(() => redirectTo(entryRoute, {}, 'redirectTo'), 1500)
  })

  return {
    ...creation,
    /** What the screen waits for. */
    load: computed(() => (isUnknown.value && !proposal.value ? outcome : load)),
    proposal,
    choices,
    hours,
    chosen: ownChoices.get,
    /** There is nothing to order. */
    isEmpty: !subject,
    isPriced,
    fields,
    recalculated,
    isCurrent,
    orderCalculate,
    propose,
    reload: load.load,
    set,
    choose,
    useBalance,
  }
}
