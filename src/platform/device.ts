export const isIos =
  /iP(hone|ad|od)/.test(navigator.userAgent) ||
  // iPads say so, too.
  (/Macintosh/.test(navigator.userAgent) && navigator.maxTouchPoints > 1)
/** Opened from the home screen of an iPhone or iPad. */
export const isOnIosHomeScreen = 'standalone' in navigator && navigator.standalone === true
export const isAndroid = /Android/.test(navigator.userAgent)
/** The browser inside the messaging app. */
export const isWeiXin = /MicroMessenger/i.test(navigator.userAgent)

/** Opens the phone's dialler. */
export function makePhoneCall(number: string) {
  const digits = number.replace(/[^\d+*#]/g, '')
  if (digits) location.href = `tel:${digits}`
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
