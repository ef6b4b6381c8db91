import { onDeactivated, shallowRef } from 'vue'
import { showModal } from '@/platform/dialogs'
import { keptByScreen } from '@/services/kept'
import { currentCustomer } from '@/services/session'
import type { Choices } from './choices'
import type { PaymentGoods } from './contract'
import { stillOffered } from './tradeUps'

/** These choices change the price, so they are made anew after a reload: by then, something else may be on offer. */
const notKept: Partial<Choices> = {
  coupon: undefined,
  is_point: undefined,
  is_balance: undefined,
  is_open_card: undefined,
  member_card_unit: undefined,
}

/** The choices that the customer has made for the order, without the defaults. */
export function useWishes() {
  const kept = keptByScreen<Partial<Choices>>('orderChoices', {})
  const wishes = shallowRef(kept.get() ?? {})
  let user = currentCustomer()

  onDeactivated(() => {
    // The balance is only shown and confirmed in the payment popup.
    wishes.value = { ...wishes.value, is_balance: 0 }
  })

  function wish(changes: Partial<Choices>) {
    wishes.value = { ...wishes.value, ...changes }
    kept.set({ ...wishes.value, ...notKept })
  }

  /** Removes the trade-up goods that are no longer offered with these lines, and tells the customer. */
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

  /** When a salesman's customer has changed, nothing that was chosen for the former one goes into the order of the new one. */
  function follow() {
    if (user !== currentCustomer()) wishes.value = {}
    user = currentCustomer()
  }

  return { wishes, wish, keepOffered, follow }
}
