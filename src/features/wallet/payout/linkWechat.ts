import { showToast } from '@/platform/dialogs'
import { within } from '@/platform/wait'
import { request } from '@/services/request'
import { updateWechatIds, wechatIds } from './contract'

/** Whether the phone can tell who the user is at WeChat. Browsers can't. */
export const knowsWechat = () => Boolean(window.appShell?.wechatCode)

/** The shop's reply with the user's ids at WeChat, which may be lost. If there is no reply at all, the user has read why. */
export async function askWechatIds() {
  const logIn = window.appShell?.wechatCode
  const code = logIn && (await within(3, logIn()).catch(() => undefined))
  if (!code) return showToast({ title: '请求失败' })
  const reply = await request(wechatIds, { code })
  if (reply.code < 0 && reply.answered) return showToast({ title: '小程序配置错误' })
  return reply
}

/** Sends the customer's WeChat account to the shop, which can then pay to it. */
export async function linkWechat() {
  const reply = knowsWechat() ? await askWechatIds() : undefined
  if (!reply?.answered) return
  const weapp_openid = reply.data.openid || undefined
  const wx_unionid = reply.data.unionid || undefined
  if (weapp_openid || wx_unionid) await request(updateWechatIds, { weapp_openid, wx_unionid })
}
