import { onDeactivated, ref, shallowRef, watch, type Ref } from 'vue'
import { logInFirst } from '@/features/account/openLogin'
import { addressBack } from '@/features/address/addressBook'
import { payFlag } from '@/features/payment/paySource'
import { chosenStore, ownLocation } from '@/features/stores/chosenStore'
import { showToast } from '@/platform/dialogs'
import { useHandedOver } from '@/platform/handedOver'
import { readAs } from '@/platform/json'
import { newestOnly } from '@/platform/newest'
import { onShow, useLeadOn, useScreen } from '@/platform/screens'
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
import type { CheckoutKind, Order } from './kind'
import { localDelivery } from './localDelivery'
import { useCreation } from './useCreation'

/**
 * The shop's proposal for an order, and the customer's choices, by which the shop calculates it anew. The proposal is
 * loaded whenever the screen shows. After a visit to another screen only what the customer has typed stays, with his
 * receipt or invoice; the other choices start again, but not when he has been in another app, as for a photo. Once the order
 * exists, `showOutcome` leads on.
 */
export function useProposal<Terms extends object>(kind: CheckoutKind<Terms>, showOutcome: () => void) {
  const { seed, endpoints, defaults, added } = kind
  const app = useAppState()
  const screen = useScreen()
  const leadOn = useLeadOn()
  const creation = useCreation(endpoints)
  const { out_trade_no, isAsked, isOrdered } = creation

  const order: Ref<Order<Terms> | undefined> = ref()
  const choices = shallowRef(noChoices)
  const local = shallowRef(localDelivery(undefined, 0))
  /** There is nothing to order. */
  const isEmpty = ref(false)
  /** The shop has calculated an order by the customer's choices. Its proposal doesn't know them. */
  const isPriced = ref(false)

  /** What the customer has chosen since he came to the screen, and what stays for as long as it is open. */
  let chosen: Partial<OrderCreateData> = {}
  let lasting: Partial<OrderCreateData> = {}
  /** Kept with the screen, because another checkout, also in another tab, may store its own seed meanwhile. */
  let subject = useHandedOver<object>('orderSeed', {}, seed.get)
  /** The load or calculation that counts. */
  let underWay: Promise<unknown> = Promise.resolve()
  /** The last calculation has failed, so the shown money may be wrong. */
  let isStale = false

  function goHome() {
    showToast({ title: kind.missing ?? '未获取到创建订单所需数据！' })
    // Goods that have just been ordered can't be proposed again.
    leadOn(() => isOrdered.value || redirectTo(entryRoute), 1500)
  }

  /** The browser has loaded the screen anew before the shop's answer, so the order may stand among the others. */
  function showOrders() {
    showToast({ title: '订单可能已提交，请在订单中查看' })
    const list = kind.ordered?.list ?? '/pages/order/list/list?status=waitpay'
    leadOn(() => redirectTo(list, {}, 'redirectTo'), 1500)
  }

  const propose = () => request(endpoints.payment, { ...subject })
  const load: Load<Order<Terms>> = useLoad(propose, {
    lazy: true,
    // Every show below decides by itself.
    once: true,
    loaded: begin,
    // What is shown already stays.
    refused: () => order.value && showToast({ title: load.failure }),
  })
  const reload = () => (underWay = load.load())

  function begin({ data: sent, timestamp }: { data: Order<Terms>; timestamp: number }) {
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
    const former = order.value
    const { buyer_message, member_address, settle_type_id, is_pay } = choices.value
    // The sums stay until the shop has calculated the new ones.
    order.value = former ? { ...data, ...readAs(former, noOrderMoney) } : data
    added?.keep(order.value, former?.shop_goods_list.goods_list ?? [])
    local.value = localDelivery(data.shop_goods_list.local_config.info, timestamp)
    choices.value = {
      settle_type_id,
      is_pay,
      ...firstChoices(data, { buyer_ask_delivery_time: local.value.proposal, ...lasting, ...chosen }, kind),
      ...defaults?.(data, { ...lasting, ...chosen }),
      buyer_message,
      member_address: { mobile: member_address?.mobile || data.member_account.mobile },
    }
    if (kind.hasConditions) void askForAddress(data, screen)
    void orderCalculate()
  }

  /** What every request about the order tells. The customer's own address is the one in his address book. */
  function fields(): OrderCreateData {
    const { member_address, ...rest } = choices.value
    const needsContact = order.value?.is_virtual || isPickup({ name: rest.delivery.delivery_type })
    return { ...subject, ...rest, member_address: needsContact ? member_address : undefined }
  }

  const calculation = newestOnly()
  async function calculate() {
    const isNewest = calculation()
    const reply = await request(endpoints.calculate, fields())
    if (!isNewest() || isOrdered.value) return
    isStale = refused(reply)
    isPriced.value ||= !isStale
    if (isStale || !reply.data || !order.value) return
    const { shop_goods_list, ...money } = reply.data
    const shop = order.value.shop_goods_list
    const former = shop.goods_list
    Object.assign(order.value, money)
    Object.assign(shop, shop_goods_list)
    added?.keep(order.value, former)
    const { coupon } = choices.value
    if (!isOffered(shop.coupon_list, coupon) && coupon.coupon_id) {
      choices.value = { ...choices.value, coupon: {} }
    }
  }
  const orderCalculate = () => (underWay = calculate())

  /** Changes choices that stay when the customer returns from another screen. Those for an invoice cost something. */
  async function set(changes: Partial<OrderCreateData>, { isPriced = false } = {}) {
    if (isOrdered.value) return
    lasting = { ...lasting, ...changes }
    choices.value = { ...choices.value, ...changes }
    if (isPriced) await orderCalculate()
  }

  function change(changes: Partial<OrderCreateData>) {
    chosen = { ...chosen, ...changes }
    choices.value = { ...choices.value, ...changes }
    return orderCalculate()
  }

  /** Takes back what the customer has added. */
  function removeAdded() {
    if (order.value && !isOrdered.value) added?.keep(order.value, [])
  }

  /** Changes choices that the shop has to calculate. They may change the terms of what was added. */
  async function choose(changes: Partial<OrderCreateData>) {
    if (isOrdered.value) return
    removeAdded()
    await change(changes)
  }

  /** Switches the balance on or off. This changes no terms, and is done where the order can't be seen. */
  async function useBalance() {
    if (!isOrdered.value) await change({ is_balance: 1 - choices.value.is_balance })
  }

  /** Waits until the shown money is that of the choices. Returns false when the shop can't calculate it. */
  async function settled() {
    let awaited: typeof underWay | undefined
    while (awaited !== underWay) {
      awaited = underWay
      await awaited
    }
    if (isStale || load.failure !== undefined) await orderCalculate()
    return !isStale
  }

  // Nothing of one user goes into the order of the next.
  watch(currentLogin, () => {
    chosen = lasting = {}
    choices.value = noChoices
    order.value = undefined
    isPriced.value = false
  })
  onDeactivated(() => {
    chosen = {}
    removeAdded()
  })
  onShow(() => {
    addressBack.remove()
    if (out_trade_no.value) return showOutcome()
    if (!app.token) return logInFirst(screen)
    // While nobody knows whether the order exists, it stays as it was asked for.
    if (isAsked.value) return order.value ? undefined : showOrders()
    isEmpty.value = !subject
    if (subject) {
      subject = {
        ...subject,
        ...ownLocation.get(),
        default_store_id: chosenStore.get()?.store_id || undefined,
      }
      void reload()
    } else if (payFlag.get() === 1) payFlag.remove()
    else goHome()
  })

  return {
    ...creation,
    load,
    order,
    choices,
    local,
    isEmpty,
    isPriced,
    fields,
    settled,
    isStale: () => isStale,
    orderCalculate,
    propose,
    reload,
    set,
    choose,
    useBalance,
  }
}
