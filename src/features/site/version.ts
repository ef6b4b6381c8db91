import { isAndroid, isIos } from '@/platform/device'
import { config } from '@/services/config'
import { request } from '@/services/request'
import { appVersion } from './versionContract'

/** The number of the installed version. It grows with every version. */
export const versionCode = window.appShell?.versionCode ?? config.versionCode

/** The platform as the shop numbers it: 1 iOS, 0 Android, empty for any other. */
export const version_type = isIos ? 1 : isAndroid ? 0 : ''

/** Asks for the newest version. */
export const getVersion = () => request(appVersion, { version_type })
