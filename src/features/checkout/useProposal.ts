import { onDeactivated, ref, shallowRef } from 'vue'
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
import type {
  CouponRecord,
  OrderCreateData,
  OrderEndpoints,
  OrderPaymentData,
  PaymentGoods,
} from './contract'
import { firstDelivery, isPickup } from './delivery'
import { localDelivery } from './localDelivery'

/** What one kind of order has of its own. */
export interface CheckoutKind {
  /** Says what is to be ordered. */
  seed: { get: () => object | undefined }
  endpoints: OrderEndpoints
  /** The choices in what only this kind offers: what the customer has chosen if it is offered, or else the first. */
  defaults?: (order: OrderPaymentData, chosen: Partial<OrderCreateData>) => Partial<OrderCreateData>
  /** What the customer adds without the shop's calculation. */
  added?: {
    /** Its price in cents. */
    money: (order: OrderPaymentData) => number
    /** The fields that tell the shop. */
    fields: (order: OrderPaymentData) => object
    /** Adds what was added to the former lines, as far as it is still offered, and nothing else. */
    keep: (order: OrderPaymentData, former: readonly PaymentGoods[]) => void
  }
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

const isOffered = (coupons: readonly CouponRecord[], { coupon_id }: OrderCreateData['coupon']) =>
  coupons.some((coupon) => coupon.coupon_id === coupon_id)

/** The chosen coupon if it counts for the order, or none if that was chosen, or else the best. */
function firstCoupon(coupons: readonly CouponRecord[], chosen?: OrderCreateData['coupon']) {
  if (chosen && (chosen.coupon_id === 0 || isOffered(coupons, chosen))) return chosen
  const [best] = coupons
  return best ? { coupon_id: best.coupon_id, coupon_money: best.money } : {}
}

function tradeNoOf({ id }: Screen) {
  const last = lastOrder.get()
  return last?.screen === id ? last.out_trade_no : ''
}

/**
 * The shop's proposal for an order, and the customer's choices, by which the shop calculates it anew. The proposal is
 * loaded whenever the screen shows. The choices start again after a visit to another screen, where only what the customer
 * has typed stays; but not when he has been in another app, as for a photo.
 */
export function useProposal({ seed, endpoints, defaults, added }: CheckoutKind) {
  const app = useAppState()
  const screen = useScreen()

  const order = ref<OrderPaymentData>()
  const choices = shallowRef<OrderCreateData>({ ...usualChoices, buyer_message: '' })
  const local = shallowRef(localDelivery(undefined, 0))
  /** There is nothing to order. */
  const isEmpty = ref(false)
  /** The trade number of the order that this checkout has created. */
  const out_trade_no = ref(tradeNoOf(screen))

  /** What the customer has chosen since he came to the screen. */
  let chosen: Partial<OrderCreateData> = {}

  /** Kept from the first show on, because another checkout may have stored its own seed when the customer returns. */
  let subject: object | undefined
  /** The load or calculation that counts. */
  let underWay: Promise<unknown> = Promise.resolve()
  /** The last calculation has failed, so the shown money may be wrong. */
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
    const former = order.value?.shop_goods_list.goods_list ?? []
    order.value = data
    added?.keep(order.value, former)
    local.value = localDelivery(shop.local_config.info, timestamp)
    choices.value = {
      ...choices.value,
      ...usualChoices,
      buyer_ask_delivery_time: local.value.proposal,
      invoice_content: shop.invoice?.invoice_content_array[0],
      ...chosen,
      delivery: firstDelivery(shop.express_type, chosen.delivery),
      coupon: firstCoupon(shop.coupon_list, chosen.coupon),
      member_address: { mobile: choices.value.member_address?.mobile || member_account.mobile },
      ...defaults?.(data, chosen),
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
    isStale = refused(reply)
    if (isStale || !reply.data || !order.value) return
    const { shop_goods_list, ...money } = reply.data
    const shop = order.value.shop_goods_list
    const former = shop.goods_list
    Object.assign(order.value, money)
    Object.assign(shop, shop_goods_list)
    added?.keep(order.value, former)
    const { coupon } = choices.value
    if (coupon.coupon_id && !isOffered(shop.coupon_list, coupon)) {
      choices.value = { ...choices.value, coupon: {} }
    }
  }
  const orderCalculate = () => (underWay = calculate())

  /** The order exists, so nothing can be chosen any more. */
  function fix(tradeNo: string) {
    out_trade_no.value = tradeNo
    lastOrder.set({ screen: screen.id, out_trade_no: tradeNo })
  }

  /** Changes choices that cost nothing. */
  function set(changes: Partial<OrderCreateData>) {
    if (out_trade_no.value) return
    chosen = { ...chosen, ...changes }
    choices.value = { ...choices.value, ...changes }
  }

  /** Takes back what the customer has added. */
  function removeAdded() {
    if (order.value && !out_trade_no.value) added?.keep(order.value, [])
  }

  /** Changes choices that the shop has to calculate. They may change the terms of what was added. */
  async function choose(changes: Partial<OrderCreateData>) {
    if (out_trade_no.value) return
    set(changes)
    removeAdded()
    await orderCalculate()
  }

  /** Switches the balance on or off. This changes no terms, and is done where the order can't be seen. */
  async function useBalance() {
    if (out_trade_no.value) return
    set({ is_balance: 1 - choices.value.is_balance })
    await orderCalculate()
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

  onDeactivated(() => {
    chosen = {}
    removeAdded()
  })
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

  return { load, order, choices, local, isEmpty, out_trade_no, fields, settled, set, choose, useBalance, fix }
}
