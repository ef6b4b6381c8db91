import { noVersion, type AppVersion } from '@/services/siteConfig'
import { isAndroid, isIos } from '@/platform/device'
import { readRecord } from '@/platform/json'
import { request } from '@/services/request'

/** The platform as the shop numbers it: 1 iOS, 0 Android, empty for any other. */
export const version_type = isIos ? 1 : isAndroid ? 0 : ''

/** The newest version; absent when there was no answer. */
export async function getVersion(): Promise<AppVersion | undefined> {
  const reply = await request('/api/config/getVersion', { version_type }).catch(() => undefined)
  return reply && readRecord(reply.data, noVersion)
}
