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
  /** Tells the shop's own reason, if it has one. */
  tellsReason?: boolean
  /** The list that the order stands in; the one he has come from unless given. */
  list?: string
}

/**
 * Loads what a screen shows about one order, anew at every show unless it is a `form`. Visitors get to the login first.
 * When the shop refuses at first, he gets to its list after a pause.
 */
export function useOrderLoad<Data, Extra extends object = object>(
  ask: () => Promise<Reply<Data, Extra>>,
  {
    refusal = '未获取到订单信息！',
    pause = 1500,
    tellsReason,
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
    // An order stays that of its customer.
    stays: () => true,
    refused(reply) {
      // What is shown already stays, and only a login helps who needs one.
      if (load.data !== undefined || load.needsLogin) return
      // Nothing to try again: the cover stays until the screen is left.
      load.failure = undefined
      showToast({ title: tellsReason ? reasonOf(reply, refusal) : refusal }, pause)
      ifStillHere(() => leaveTo(list), pause)
    },
  })
  // Otherwise the next show loads it.
  if (!form) onPaymentEnd(() => isOnTop(screen) && load.load())
  return load
}
