import { permissionTips } from './permissionTips'
import { within } from './wait'

const permission = 'android.permission.ACCESS_FINE_LOCATION'

/** In WGS-84 degrees. */
interface Position {
  latitude: number
  longitude: number
}

/** Where the phone is. "refused" when the user doesn't let the app know, absent when the phone doesn't know itself. */
export async function getLocation(): Promise<Position | 'refused' | undefined> {
  if (!(await permissionTips.showAuthTipModal(permission))) return 'refused'
  const asked = new Promise<Position | 'refused' | undefined>((resolve) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(coords),
      ({ code, PERMISSION_DENIED }) => {
        if (code !== PERMISSION_DENIED) return resolve(undefined)
        void permissionTips.showManualAuth(permission)
        resolve('refused')
      },
      { enableHighAccuracy: true, timeout: 20_000, maximumAge: 60_000 },
    )
  })
  // The timeout above only starts once the user has given permission. Some browsers never report what the user has decided.
  return within(40, asked)
}
