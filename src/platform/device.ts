export const isIos = /iP(hone|ad|od)/.test(navigator.userAgent)
export const isAndroid = /Android/.test(navigator.userAgent)
/** The browser inside the messaging app. */
export const isWeiXin = /MicroMessenger/i.test(navigator.userAgent)

/** Opens the phone's dialler. */
export function makePhoneCall(number: string) {
  const digits = number.replace(/[^\d+*#]/g, '')
  if (digits) location.href = `tel:${digits}`
}
