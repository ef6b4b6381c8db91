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
 * Asks the shop what is to be paid under a trade number. If that fails, a toast says why. `isMissing`: the shop has answered that
 * there is no such payment, or that the user mustn't see it.
 */
export async function loadPayInfo(tradeNo: string) {
  const reply = await inquire(payInfo, { out_trade_no: tradeNo })
  const info = reply.code >= 0 ? reply.data : undefined
  const isMissing = !info && reply.answered && !needsLogin(reply)
  if (!info) showToast({ title: isMissing ? missing : reply.message })
  return { info, isMissing }
}

/** Loads what a screen shows about a payment. If there is no such payment, the user is led to the home screen. */
export function usePayInfo(tradeNo: string, options: LoadOptions<PayInfo | undefined, object> = {}) {
  const ifStillHere = useStillHere()
  return useLoad(() => request(payInfo, { out_trade_no: tradeNo }), {
    ...options,
    succeeded: ({ code, data }) => code >= 0 && data !== undefined,
    refused({ code }) {
      // The screen itself shows why the shop has refused, or that the payment has arrived.
      if (code < 0 || wasPaid(tradeNo)) return
      showToast({ title: missing })
      ifStillHere(() => leaveTo(entryRoute), 1500)
    },
  })
}
