/*
 * Loads the group to which a user is invited together with its goods, and leads him from there to
 * the choice of a specification. `ask` fetches both, and `loaded` then sets the title and deals
 * with what has ended. `refresh` puts a chosen specification into the loaded data and remembers
 * it, so that a later load can keep it. A payment marks the data as outdated, and they are loaded
 * again as soon as the screen is on top.
 */
import { useTemplateRef } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import { keepChoice } from '@/features/goods/sku/keepChoice'
import type { SkuSelector } from '@/features/goods/sku/modes'
import { leavePromotion } from '@/features/goods/sku/otherScreens'
import { prepareSku, type PreparedSku } from '@/features/goods/sku/prepareSku'
import { onPaymentEnd } from '@/features/payment/paymentsUnderWay'
import { openLoginAuth } from '@/features/qualifications/openLoginAuth'
import { showToast } from '@/platform/dialogs'
import { formatAddress, isOnTop, onShow, useScreen, useStillHere } from '@/platform/screens'
import { cart } from '@/services/cart'
import { leaveTo, redirectTo } from '@/services/navigation'
import { request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { isLoggedIn } from '@/services/session'
import { endOf } from '@/services/time'
import { openPopup } from '@/ui/popups/openPopup'
import { useLoad } from '@/ui/states/useLoad'
import type { PromotionScreenRules } from '../goodsScreen/promotionScreen'
import type { GroupGoods } from './contract'
import { placesIn, type GroupKind } from './groupKind'

/** A group to which the user is invited, with its goods, and the way to join it. */
export function useInvitation<Sku extends GroupGoods>(kind: GroupKind, rules: PromotionScreenRules<Sku>) {
  const screen = useScreen()
  const { [kind.idName]: promotion_id = '', group_id = '', id = '' } = screen.query
  const address = formatAddress({
    path: kind.landingRoute,
    query: { [kind.idName]: promotion_id, group_id, id },
  })
  const ifStillHere = useStillHere()
  // The screen's template must give its selector this ref name; otherwise `join` shows nothing
  // after the popup.
  const selector = useTemplateRef<SkuSelector<Sku>>('goodsSku')

  const invitation = useLoad(ask, {
    // A reply without goods counts as failed even if its code is fine, because `ask` then leaves
    // `data` undefined.
    succeeded: ({ code, data }) => code >= 0 && data !== undefined,
    mayEnd: true,
    loaded({ data, timestamp }, isFirst) {
      if (!data || !isOnTop(screen)) return
      const { group, goods } = data
      const { sale_control } = goods
      screen.title = goods.goods_name
      // The end of the promotion is checked after every load, but the toast and the login popup
      // come only after the first, so a reload after a payment doesn't repeat them.
      if (!goods.endsAt) leavePromotion(goods.sku_id, rules.over?.(goods, timestamp) ?? '', ifStillHere)
      else if (!isFirst) return
      else if (!group.endsAt) showToast({ title: '活动已结束' })
      else if (sale_control?.popup_type) ifStillHere(() => openLoginAuth(sale_control))
    },
  })

  /** The customer may have bought a place in the group since the invitation was loaded. */
  let isOutdated = false
  // If the payment ends while another screen is on top, the mark stays until `onShow` calls this
  // again. It is cleared before loading, so one payment causes one load.
  function update() {
    if (!isOutdated || !isOnTop(screen)) return
    isOutdated = false
    void invitation.load()
  }
  onPaymentEnd(() => {
    isOutdated = true
    update()
  })
  onShow(update)

  async function ask() {
    const [reply, sku] = await Promise.all([
      request(kind.endpoints.invitation, { group_id }),
      rules.load({ [kind.idName]: promotion_id, group_id }),
    ])
    const fresh = prepareSku(sku, rules.skuRules)
    const goods: PreparedSku<Sku> | undefined =
      fresh && (await keepChoice(fresh, () => specification, rules.skuRules))
    // The shop has answered that there are no such goods.
    if (!goods && sku.code >= 0) ifStillHere(() => leaveTo(entryRoute))
    const group = { ...reply.data, endsAt: endOf(reply.data.end_time, reply.timestamp) }
    // A failed invitation decides the code. Otherwise code and timestamp are those of the goods'
    // reply, so `loaded` gets the time that belongs to the goods.
    return { ...(reply.code < 0 ? reply : sku), data: goods && { group, goods } }
  }

  /** The specification that the customer has chosen. */
  let specification: PreparedSku<Sku> | undefined
  function refresh(chosen: PreparedSku<Sku>) {
    specification = chosen
    if (!invitation.data) return
    const { group, goods } = invitation.data
    // The group from the address comes last, so a newly chosen specification still orders a place
    // in this group. An empty `group_id` becomes 0, which stands for a new group.
    invitation.data = { group, goods: { ...goods, ...chosen, group_id: Number(group_id) } }
  }

  async function join() {
    if (!isLoggedIn()) return openLogin(address)
    if (!invitation.data) return
    const { group } = invitation.data
    if (group.is_self) return showToast({ title: '您不能参与自己的团' })
    const joins = await openPopup(() => import('./JoinGroup.vue'), {
      left: `仅剩${placesIn(group)}个名额,`,
      faces: { members: group.member_list, places: kind.places(group) },
      endsAt: group.endsAt,
    })
    // The goods are read again after the popup, because a reload or a new choice may have replaced
    // them while it was open.
    const { mode } = rules.choose(invitation.data.goods)
    if (joins && mode) selector.value?.show(mode, () => void cart.updateCart())
  }

  /** The invitation doesn't include the promotion's id, so that comes from the screen's address. */
  const toGoods = () => redirectTo(kind.detailRoute, { [kind.idName]: promotion_id })

  return { screen, address, invitation, refresh, join, toGoods }
}
