import { showToast } from '@/platform/dialogs'
import { afterPause, useScreen } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { payInfo } from './contract'

/** Asks what is to be paid. When the shop knows nothing of it, the user is told and gets to the home screen. */
export async function loadPayInfo(out_trade_no: string, screen = useScreen()) {
  const reply = await request(payInfo, { out_trade_no })
  if (reply.lost || (reply.code >= 0 && reply.data)) return reply
  showToast({ title: '未获取到支付信息！' })
  afterPause(1500, () => redirectTo(entryRoute), screen)
  return { ...reply, data: undefined }
}
