import { showToast } from '@/platform/dialogs'
import { request } from '@/services/request'
import { updateWechatIds, wechatIds } from './contract'

const timeout = 3000

const codeOf = (logIn: () => Promise<string>) =>
  Promise.race([logIn(), new Promise<undefined>((resolve) => setTimeout(resolve, timeout))]).catch(
    () => undefined,
  )

/** Tells the shop the customer's WeChat account, which it can pay to. Browsers know none. */
export async function linkWechat() {
  const logIn = window.appShell?.wechatCode
  if (!logIn) return
  const code = await codeOf(logIn)
  if (!code) return showToast({ title: '请求失败' })
  const { code: result, lost, data } = await request(wechatIds, { code })
  if (lost) return
  if (result < 0) return showToast({ title: '小程序配置错误' })
  await request(updateWechatIds, { weapp_openid: data.openid, wx_unionid: data.unionid })
}
