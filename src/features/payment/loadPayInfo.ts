import { showToast } from '@/platform/dialogs'
import { useStillHere } from '@/platform/screens'
import { leaveTo } from '@/services/navigation'
import { inquire, needsLogin, request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { useLoad, type LoadOptions } from '@/ui/states/useLoad'
import { payInfo, type PayInfo } from './contract'
import { wasPaid } from './paymentsUnderWay'

const missing = '未获取到支付信息！'

/**
 * Asks what is to be paid. If the shop doesn't tell, the user reads so, and may try again. `isRefused`: it knows of
 * nothing.
 */
export async function loadPayInfo(tradeNo: string) {
  const reply = await inquire(payInfo, { out_trade_no: tradeNo })
  const info = reply.code >= 0 ? reply.data : undefined
  const isRefused = !info && reply.answered && !needsLogin(reply)
  if (!info) showToast({ title: isRefused ? missing : reply.message })
  return { info, isRefused }
}

/** The same for a screen that shows it. When the shop knows of nothing to pay, the user gets to the home screen. */
export function usePayInfo(tradeNo: string, options: LoadOptions<PayInfo | undefined, object> = {}) {
  const ifStillHere = useStillHere()
  return useLoad(() => request(payInfo, { out_trade_no: tradeNo }), {
    ...options,
    succeeded: ({ code, data }) => code >= 0 && data !== undefined,
    refused({ code }) {
      // Its reason stands there, with a way on.
      if (code < 0 || wasPaid(tradeNo)) return
      showToast({ title: missing })
      ifStillHere(() => leaveTo(entryRoute), 1500)
    },
  })
}
