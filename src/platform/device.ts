export const isIos =
  /iP(hone|ad|od)/.test(navigator.userAgent) ||
  // iPads call themselves "Macintosh", too.
  (/Macintosh/.test(navigator.userAgent) && navigator.maxTouchPoints > 1)
/** Opened from the home screen of an iPhone or iPad. */
export const isOnIosHomeScreen = 'standalone' in navigator && navigator.standalone === true
export const isAndroid = /Android/.test(navigator.userAgent)
/** The browser inside the messaging app. */
export const isWeiXin = /MicroMessenger/i.test(navigator.userAgent)

/** Numbers with a country code, mobile, service lines, with an area code, without one, and short ones such as 95598. */
const phoneNumber =
  /(?:^|[^\d+])((?:\+|00(?=[1-9]))(-?\d){9,14}|1[3-9]\d(-?\d){8}|[48]00(-?\d){7}|0[1-9]\d{1,2}-?\D?(-?\d){7,8}|[2-8]\d{2,3}-?\d{4}|9\d{7}|[19]\d{4})(?!\d)/

/** The first phone number in a text such as "24小时热线 400-820-1234"; all its digits if nothing looks like a phone number. */
export function numberIn(text: string) {
  const [, number = text] = phoneNumber.exec(text.replace(/[\s()（）\p{Pd}]+/gu, '-')) ?? []
  return number.replace(/[^\d+*#]/g, '')
}

/** Opens the phone's dialler. */
export function makePhoneCall(text: string) {
  const number = numberIn(text)
  if (number) location.href = `tel:${number}`
}

/** Opens an app's page in the phone's app market. */
export function openAppMarket(packageName: string) {
  location.href = `market://details?id=${encodeURIComponent(packageName)}`
}

/** Opens the phone's map with the way to a place, given in GCJ-02 degrees. */
export function openLocation({
  latitude,
  longitude,
  name,
}: {
  latitude: number
  longitude: number
  name: string
}) {
  const to = [longitude, latitude, name.replaceAll(',', ' ')].join()
  const fields = new URLSearchParams({ to, coordinate: 'gaode', callnative: '1' })
  window.open(`https://uri.amap.com/navigation?${fields.toString()}`, '_blank', 'noopener')
}
