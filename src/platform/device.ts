import { showModal } from './dialogs'

export const isIos = /iP(hone|ad|od)/.test(navigator.userAgent)
export const isAndroid = /Android/.test(navigator.userAgent)

/** Opens the phone's dialler. */
export function makePhoneCall(number: string) {
  const digits = number.replace(/[^\d+*#]/g, '')
  if (digits) location.href = `tel:${digits}`
}

/** Mini programs need a native shell around the app. */
export function openMiniProgram(_appid: string, _page?: string) {
  void showModal({ title: '提示', content: '请在手机客户端中打开该小程序', showCancel: false })
}
