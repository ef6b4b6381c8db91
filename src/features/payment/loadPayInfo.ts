import { showToast } from '@/platform/dialogs'
import { useScreen, useStillHere } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { needsLogin, request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { useLoad, type LoadOptions } from '@/ui/states/useLoad'
import { payInfo, type PayInfo } from './contract'

let payments = 0

/** Counts a payment as long as the user is making it. */
export async function whilePaying(pay: () => Promise<void>) {
  payments++
  try {
    await pay()
  } finally {
    payments--
  }
}

/**
 * Asks what is to be paid. When the shop knows nothing of it, the user is told and gets to the home screen, unless he is
 * paying something else by then.
 */
export async function loadPayInfo(out_trade_no: string, screen = useScreen()) {
  const ifStillHere = useStillHere(screen)
  const reply = await request(payInfo, { out_trade_no })
  if (reply.lost || needsLogin(reply) || (reply.code >= 0 && reply.data)) return reply
  showToast({ title: '未获取到支付信息！' })
  ifStillHere(() => payments || redirectTo(entryRoute, {}, 'redirectTo'), 1500)
  return { ...reply, data: undefined }
}

/** The same for a screen that shows it. What it shows already isn't lost when the shop is busy. */
export function usePayInfo(out_trade_no: string, options: LoadOptions<PayInfo | undefined, object> = {}) {
  const screen = useScreen()
  let isShown = false
  return useLoad(() => (isShown ? request(payInfo, { out_trade_no }) : loadPayInfo(out_trade_no, screen)), {
    ...options,
    succeeded: ({ data }) => Boolean(data),
    loaded(reply, isFirst) {
      isShown = true
      options.loaded?.(reply, isFirst)
    },
  })
}
