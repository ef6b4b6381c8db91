import { onBeforeUnmount, onDeactivated, shallowRef } from 'vue'
import { showModal } from '@/platform/dialogs'
import { keptInTab } from '@/platform/storage'
import { isLoggedIn } from '@/services/session'
import { couponFor, firstChoices, noChoices, type Choices } from './choices'
import type { UsableCoupon } from './contract'
import type { CheckoutKind, Proposal } from './kind'
import { stillOffered } from './tradeUps'

/** Chosen anew after a visit to another screen, because something else may be the best then. */
const reductions = ['coupon', 'is_point', 'is_balance', 'is_open_card', 'member_card_unit'] as const

function withoutReductions(chosen: Partial<Choices>) {
  const rest = { ...chosen }
  reductions.forEach((name) => Reflect.deleteProperty(rest, name))
  return rest
}

/** What a customer has chosen, and his mobile number, which tells him from others. */
const keptChoices: { mobile: string; chosen: Partial<Choices> } = { mobile: '', chosen: {} }

/**
 * What the customer wants of the order that `key` names: what he has chosen himself, as far as it is offered, and the usual
 * for the rest. His own choices outlast a reload, and a login that ends here.
 */
export function useChoices<Terms extends object>(kind: CheckoutKind<Terms>, key: string) {
  const kept = keptInTab(`orderChoices-${key}`, keptChoices)
  let { mobile, chosen } = kept.get() ?? keptChoices
  const choices = shallowRef(noChoices)
  /** The ids of the coupons among which the one in use was picked. */
  let offered = ''

  onDeactivated(() => {
    chosen = withoutReductions(chosen)
    offered = ''
  })
  onBeforeUnmount(() => {
    if (isLoggedIn()) kept.remove()
  })

  function set(changes: Partial<Choices>) {
    chosen = { ...chosen, ...changes }
    choices.value = { ...choices.value, ...changes }
    if (mobile) kept.set({ mobile, chosen: withoutReductions(chosen) })
  }

  /** The coupon in use, or another pick when others are offered than before. The shop may list the same in any order. */
  function pickCoupon(coupons: readonly UsableCoupon[]) {
    const ids = coupons.map(({ coupon_id }) => coupon_id)
    const before = offered
    offered = ids.sort().join()
    return offered === before ? choices.value.coupon : couponFor(kind, coupons, chosen.coupon)
  }

  /** Takes the coupon that counts by now. Returns whether it is another one, which the shop has to calculate. */
  function takeCoupon(coupons: readonly UsableCoupon[]) {
    const coupon = pickCoupon(coupons)
    const isOther = coupon.coupon_id !== choices.value.coupon.coupon_id
    if (isOther) choices.value = { ...choices.value, coupon }
    return isOther
  }

  /** Takes back the trade-up goods that the shop doesn't offer any more. */
  function keepOffered({ shop_goods_list: { goods_list } }: Proposal<Terms>) {
    const { tradeUps } = choices.value
    const left = stillOffered(goods_list, tradeUps)
    if (left.length === tradeUps.length) return
    const gone = tradeUps.filter((goods) => !left.includes(goods)).map(({ goods_name }) => `“${goods_name}”`)
    set({ tradeUps: left })
    void showModal({
      title: '换购商品有变化',
      content: `${gone.join('、')}已不能换购，已从订单中移除`,
      showCancel: false,
      confirmText: '知道了',
    })
  }

  /** Begins with a new proposal. After a reload another member may have logged in. */
  function begin(proposal: Proposal<Terms>) {
    const { member_account } = proposal
    if (mobile && mobile !== member_account.mobile) forget()
    mobile = member_account.mobile
    const coupon = pickCoupon(proposal.shop_goods_list.coupon_list)
    choices.value = { ...firstChoices(proposal, chosen, kind), coupon }
    keepOffered(proposal)
  }

  /** Nothing of one user goes into the order of the next. */
  function forget() {
    chosen = {}
    offered = ''
    choices.value = noChoices
  }

  return { choices, chosen: () => chosen, forget, set, begin, takeCoupon, keepOffered }
}
