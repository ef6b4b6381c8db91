import { ref, shallowRef } from 'vue'
import { logInFirst } from '@/features/account/openLogin'
import { addressBack } from '@/features/address/addressBook'
import { openPayResult } from '@/features/payment/payResult'
import { payFlag } from '@/features/payment/paySource'
import { chosenStore, ownLocation } from '@/features/stores/chosenStore'
import { showToast } from '@/platform/dialogs'
import { newestOnly } from '@/platform/newest'
import { afterPause, onShow, useScreen, type Screen } from '@/platform/screens'
import { stored } from '@/platform/storage'
import { useAppState } from '@/services/appState'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { useLoad } from '@/ui/states/useLoad'
import { askForAddress } from './askForAddress'
import type { OrderCreateData, OrderEndpoints, OrderPaymentData } from './contract'
import { firstDelivery, isPickup } from './delivery'
import { localDelivery } from './localDelivery'

/** What one kind of order has of its own. */
export interface CheckoutKind {
  /** Says what is to be ordered. */
  seed: { get: () => object | undefined }
  endpoints: OrderEndpoints
  /** The first choices in what only this kind offers. */
  defaults?: (order: OrderPaymentData) => Partial<OrderCreateData>
  /** What the customer adds without the shop's calculation: its price in cents, and the fields that tell the shop. */
  added?: { money: (order: OrderPaymentData) => number; fields: (order: OrderPaymentData) => object }
}

/**
 * The last order created here, and the checkout it comes from. The browser may have to load that anew, because the
 * customer has paid in another app.
 */
const lastOrder = stored('lastOrder', { screen: '', out_trade_no: '' })

/** What is chosen until the customer changes it. */
const usualChoices = {
  delivery: {},
  coupon: {},
  is_balance: 0,
  is_point: 1,
  pay_password: '',
  is_invoice: 0,
  invoice_type: 1,
  invoice_title_type: 1,
  is_tax_invoice: 0,
  invoice_title: '',
}

function tradeNoOf({ id }: Screen) {
  const last = lastOrder.get()
  return last?.screen === id ? last.out_trade_no : ''
}

/**
 * The shop's proposal for an order, and the customer's choices, by which the shop calculates it anew. Both start again
 * whenever the screen shows; only what the customer has typed stays.
 */
export function useProposal({ seed, endpoints, defaults }: CheckoutKind) {
  const app = useAppState()
  const screen = useScreen()

  const order = ref<OrderPaymentData>()
  const choices = shallowRef<OrderCreateData>({ ...usualChoices, buyer_message: '' })
  const local = shallowRef(localDelivery(undefined, 0))
  /** There is nothing to order. */
  const isEmpty = ref(false)
  /** The trade number of the order that this checkout has created. */
  const out_trade_no = ref(tradeNoOf(screen))

  /** Kept from the first show on, because another checkout may have stored its own seed when the customer returns. */
  let subject: object | undefined
  /** The load or calculation that counts. */
  let underWay: Promise<unknown> = Promise.resolve()
  /** The last calculation got no answer, so the shown money may be wrong. */
  let isStale = false

  function goHome() {
    showToast({ title: '未获取到创建订单所需数据！' })
    // Goods that have just been ordered can't be proposed again.
    const leave = () => out_trade_no.value || redirectTo(entryRoute)
    afterPause(1500, leave, screen)
  }

  const load = useLoad(
    async () => {
      const reply = await request(endpoints.payment, { ...subject })
      if (reply.code < 0 && !reply.lost && !out_trade_no.value) goHome()
      return reply
    },
    { lazy: true, loaded: begin },
  )

  function begin({ data, timestamp }: { data: OrderPaymentData; timestamp: number }) {
    if (out_trade_no.value) return
    const { shop_goods_list: shop, member_account } = data
    order.value = data
    local.value = localDelivery(shop.local_config.info, timestamp)
    const { member_address, ...before } = choices.value
    const [coupon] = shop.coupon_list
    choices.value = {
      ...before,
      ...usualChoices,
      delivery: firstDelivery(shop.express_type),
      coupon: coupon ? { coupon_id: coupon.coupon_id, coupon_money: coupon.money } : {},
      member_address: { mobile: member_address?.mobile || member_account.mobile },
      buyer_ask_delivery_time: local.value.proposal,
      invoice_content: shop.invoice?.invoice_content_array[0],
      ...defaults?.(data),
    }
    void askForAddress(data, screen)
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
    if (!isNewest() || out_trade_no.value) return
    isStale = reply.lost
    if (refused(reply) || !reply.data || !order.value) return
    const { shop_goods_list, ...money } = reply.data
    Object.assign(order.value, money)
    Object.assign(order.value.shop_goods_list, shop_goods_list)
    if (!order.value.shop_goods_list.coupon_list.length) set({ coupon: {} })
  }
  const orderCalculate = () => (underWay = calculate())

  /** The order exists, so nothing can be chosen any more. */
  function fix(tradeNo: string) {
    out_trade_no.value = tradeNo
    lastOrder.set({ screen: screen.id, out_trade_no: tradeNo })
  }

  /** Changes choices that cost nothing. */
  function set(changes: Partial<OrderCreateData>) {
    if (!out_trade_no.value) choices.value = { ...choices.value, ...changes }
  }

  /** Changes choices that the shop has to calculate. */
  async function choose(changes: Partial<OrderCreateData>) {
    set(changes)
    if (!out_trade_no.value) await orderCalculate()
  }

  /** Waits until the shown money is that of the choices. Returns false when the shop can't be reached. */
  async function settled() {
    let awaited: typeof underWay | undefined
    while (awaited !== underWay) {
      awaited = underWay
      await awaited
    }
    if (isStale || load.failure !== undefined) await orderCalculate()
    return !isStale
  }

  onShow(() => {
    addressBack.remove()
    if (out_trade_no.value) return openPayResult(out_trade_no.value)
    if (!app.token) return logInFirst(screen)
    subject ??= seed.get()
    isEmpty.value = !subject
    if (subject) {
      subject = {
        ...subject,
        ...ownLocation.get(),
        default_store_id: chosenStore.get()?.store_id || undefined,
      }
      underWay = load.load()
    } else if (payFlag.get() === 1) payFlag.remove()
    else goHome()
  })

  return { load, order, choices, local, isEmpty, out_trade_no, fields, settled, set, choose, fix }
}
