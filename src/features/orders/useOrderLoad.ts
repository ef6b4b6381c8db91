import { useLoginFirst } from '@/features/account/openLogin'
import { showToast } from '@/platform/dialogs'
import { onPaymentEnd } from '@/features/payment/paymentsUnderWay'
import { isOnTop, useScreen, useStillHere } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import { leaveTo } from '@/services/navigation'
import { reasonOf } from '@/services/request'
import { useLoad, type LoadOptions } from '@/ui/states/useLoad'
import { orderListLink } from './orderListLink'

interface Options<Data, Extra extends object> extends Pick<LoadOptions<Data, Extra>, 'form' | 'loaded'> {
  /** What the user is told when the shop refuses, and for how many milliseconds. */
  refusal?: string
  pause?: number
  /** Shows the shop's own reason instead, if it has one. */
  showsReason?: boolean
  /** The list that has the order. By default, the one that the user has come from. */
  list?: string
}

/**
 * Loads what a screen shows about one order, again on every show unless it is a `form`. Visitors are led to the login first. If
 * the shop refuses the first load, the user is led to the order's list after a pause.
 */
export function useOrderLoad<Data, Extra extends object = object>(
  ask: () => Promise<Reply<Data, Extra>>,
  {
    refusal = '未获取到订单信息！',
    pause = 1500,
    showsReason,
    list = orderListLink(),
    form,
    loaded,
  }: Options<Data, Extra> = {},
) {
  const screen = useScreen()
  const ifStillHere = useStillHere()

  useLoginFirst()

  const load = useLoad(ask, {
    form,
    loaded,
    membersOnly: true,
    // An order still belongs to its customer after a salesman has switched customers.
    stays: () => true,
    refused(reply) {
      // What is shown already stays. A user who has to log in finds the way to the login on this screen.
      if (load.data !== undefined || load.needsLogin) return
      // Trying again wouldn't help, so the cover stays until the screen is left.
      load.failure = undefined
      showToast({ title: showsReason ? reasonOf(reply, refusal) : refusal }, pause)
      ifStillHere(() => leaveTo(list), pause)
    },
  })
  // A hidden screen loads when it shows again.
  if (!form) onPaymentEnd(() => isOnTop(screen) && load.load())
  return load
}
