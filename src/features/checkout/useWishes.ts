import { onBeforeUnmount, onDeactivated, shallowRef } from 'vue'
import { showModal } from '@/platform/dialogs'
import { keptInTab } from '@/platform/storage'
import { isLoggedIn } from '@/services/session'
import type { Choices } from './choices'
import type { PaymentGoods } from './contract'
import { stillOffered } from './tradeUps'

/** What changes the price is chosen anew after a reload: he may begin another order then, and other things be on offer. */
const notKept: Partial<Choices> = {
  coupon: undefined,
  is_point: undefined,
  is_balance: undefined,
  is_open_card: undefined,
  member_card_unit: undefined,
}

/** What a customer has chosen, and his mobile number, which tells him from others. */
const keptWishes: { mobile: string; chosen: Partial<Choices> } = { mobile: '', chosen: {} }

/** What the customer has chosen himself for the order that `key` names. It outlasts a reload, and a login that ends here. */
export function useWishes(key: string) {
  const kept = keptInTab(`orderChoices-${key}`, keptWishes)
  const before = kept.get() ?? keptWishes
  let { mobile } = before
  const wishes = shallowRef(before.chosen)

  onDeactivated(() => {
    // The balance is only seen and confirmed in the payment popup.
    wishes.value = { ...wishes.value, is_balance: 0 }
  })
  onBeforeUnmount(() => {
    if (isLoggedIn()) kept.remove()
  })

  function wish(changes: Partial<Choices>) {
    wishes.value = { ...wishes.value, ...changes }
    if (mobile) kept.set({ mobile, chosen: { ...wishes.value, ...notKept } })
  }

  /** Takes back the trade-up goods that don't come with these lines any more. */
  function keepOffered(lines: readonly PaymentGoods[]) {
    const { tradeUps = [] } = wishes.value
    const left = stillOffered(lines, tradeUps)
    if (left.length === tradeUps.length) return
    const gone = tradeUps.filter((goods) => !left.includes(goods)).map(({ goods_name }) => `“${goods_name}”`)
    wish({ tradeUps: left })
    void showModal({
      title: '换购商品有变化',
      content: `${gone.join('、')}已不能换购，已从订单中移除`,
      showCancel: false,
      confirmText: '知道了',
    })
  }

  /** Nothing of one customer goes into the order of the next. */
  const forget = () => {
    wishes.value = {}
  }

  /** The proposal is for the customer with this number. After a reload another one may have logged in. */
  function belongTo(customer: string) {
    if (mobile && mobile !== customer) forget()
    mobile = customer
  }

  return { wishes, wish, keepOffered, forget, belongTo }
}
