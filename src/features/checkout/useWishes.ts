import { onBeforeUnmount, onDeactivated, shallowRef } from 'vue'
import { findMember, isOwn } from '@/features/member/memberRecord'
import { showModal } from '@/platform/dialogs'
import { useScreen } from '@/platform/screens'
import { keptForDays, keptInTab } from '@/platform/storage'
import { customerTime, isLoggedIn, loginTime } from '@/services/session'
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

/** Whose order it is. An owner's pharmacies may share a mobile number, also as customers of a salesman. */
const nobody = { mobile: '', login: 0, customer: 0 }
const keptWishes: { owner: typeof nobody; chosen: Partial<Choices> } = { owner: nobody, chosen: {} }

/** What the customer has chosen himself for the order that `key` names. It outlasts a reload, and a login that ends here. */
export function useWishes(key: string) {
  const kept = keptForDays(`orderChoices-${useScreen().id}`, keptWishes)
  /** The next login leads to another screen for the same order, which finds them here. */
  const left = keptInTab(`orderChoices-${key}`, keptWishes)
  const before = kept.get() ?? left.get() ?? keptWishes
  let { owner } = before
  const wishes = shallowRef(before.chosen)

  onDeactivated(() => {
    // The balance is only seen and confirmed in the payment popup.
    wishes.value = { ...wishes.value, is_balance: 0 }
  })
  onBeforeUnmount(() => {
    const last = kept.get()
    if (isLoggedIn()) left.remove()
    else if (last) left.set(last)
    kept.remove()
  })

  function wish(changes: Partial<Choices>) {
    wishes.value = { ...wishes.value, ...changes }
    kept.set({ owner, chosen: { ...wishes.value, ...notKept } })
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

  /** After another login only the shop can tell whether what was chosen is his. */
  const findOwner = async () => !owner.mobile || owner.login === loginTime() || findMember()

  /** The proposal is for the customer with this number. Nothing of one customer goes into the order of the next. */
  function belongTo(mobile: string) {
    const isSame = owner.mobile === mobile && owner.customer === customerTime() && isOwn(owner.login)
    if (!isSame) wishes.value = {}
    owner = { mobile, login: loginTime(), customer: customerTime() }
  }

  return { wishes, wish, keepOffered, findOwner, belongTo }
}
