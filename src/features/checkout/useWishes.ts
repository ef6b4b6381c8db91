import { onDeactivated, shallowRef } from 'vue'
import { showModal } from '@/platform/dialogs'
import { keptByScreen } from '@/services/kept'
import { currentCustomer } from '@/services/session'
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

/** What the customer has chosen himself for his order. */
export function useWishes() {
  const kept = keptByScreen<Partial<Choices>>('orderChoices', {})
  const wishes = shallowRef(kept.get() ?? {})
  let user = currentCustomer()

  onDeactivated(() => {
    // The balance is only seen and confirmed in the payment popup.
    wishes.value = { ...wishes.value, is_balance: 0 }
  })

  function wish(changes: Partial<Choices>) {
    wishes.value = { ...wishes.value, ...changes }
    kept.set({ ...wishes.value, ...notKept })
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

  /** Nothing of one customer of a salesman goes into the order of the next. */
  function follow() {
    if (user !== currentCustomer()) wishes.value = {}
    user = currentCustomer()
  }

  return { wishes, wish, keepOffered, follow }
}
