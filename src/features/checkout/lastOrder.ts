import { showModal, showToast, hideLoading, showLoading } from '@/platform/dialogs'
import { readAs } from '@/platform/json'
import { isOnTop, useStillHere, type Screen } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { redirectTo } from '@/services/navigation'
import { request } from '@/services/request'
import { personal } from '@/services/session'
import { orderCreation } from './contract'

/**
 * The last order asked for on this phone, and the checkout it comes from. The browser may have to load that anew, because
 * the customer has paid in another app.
 */
export const noLastOrder = {
  screen: '',
  /** The shop's endpoint that makes it. */
  path: '',
  /** When it was asked for, in milliseconds since the epoch. */
  time: 0,
  /** Missing until the shop has answered. */
  out_trade_no: '',
  /** Something of it is paid in the app. */
  hasToPay: false,
  /** Where it leads instead, if it is settled elsewhere. */
  route: '',
  /** Where it stands. */
  list: '',
}
export const lastOrder = personal('lastOrder', noLastOrder, ['login'])

/** The reason for which the shop refuses an order; 0 when there is no special one. */
export const errorOf = (data: unknown) => readAs(data, { error_code: 0 }).error_code

export const tradeNumberIn = (data: unknown) => readAs(data, '')

/** Milliseconds that a busy shop may take to make an order. */
const making = 20_000

/**
 * Asks what became of an order: its trade number, which is empty when there is none, or absent when nobody can tell yet.
 * Without any goods the shop can't create an order, and says so with a reason. But it may still be making the one that was
 * asked for, so for a while it is asked again, as long as `isWanted`. Any other refusal, such as that of a busy shop, tells
 * nothing.
 */
export async function findOrder({ path, screen, time }: typeof noLastOrder, isWanted: () => boolean) {
  for (;;) {
    const reply = await request(orderCreation(path), { order_key: screen })
    if (reply.code >= 0) return { reply, tradeNo: tradeNumberIn(reply.data) }
    if (!errorOf(reply.data)) return { reply }
    if (Math.abs(Date.now() - time) > making) return { reply, tradeNo: '' }
    if (!isWanted()) return { reply }
    await wait(1000)
  }
}

/**
 * Whether another order may be made. The customer may have left a checkout before anybody knew whether its order exists, and
 * would else buy the same again.
 */
export async function isLastSettled(screen: Screen) {
  const last = lastOrder.get()
  if (!last || last.out_trade_no || last.screen === screen.id) return true
  const ifStillHere = useStillHere(screen)
  const end = Date.now() + 10_000
  showLoading({ title: '正在确认上一笔订单...', mask: true })
  const { tradeNo } = await findOrder(last, () => isOnTop(screen) && Date.now() < end)
  if (tradeNo === '') lastOrder.remove()
  if (tradeNo) lastOrder.set({ ...last, out_trade_no: tradeNo })
  if (!isOnTop(screen)) return false
  hideLoading()
  if (tradeNo === undefined) showToast({ title: '上一笔订单还在确认中，请稍后再提交' })
  if (!tradeNo) return tradeNo === ''
  const wantsToSee = await showModal({
    title: '上一笔订单已提交',
    content: '您刚才的订单已提交成功。如需再下一单，请重新提交。',
    cancelText: '知道了',
    confirmText: '查看订单',
  })
  if (wantsToSee) ifStillHere(() => redirectTo(last.list))
  return false
}
