import type { AppVersion } from '@/contract/config'
import { isAndroid, isIos } from '@/platform/device'
import { isRecord } from '@/platform/json'
import { request } from '@/services/api'

/** The kind of this phone, as the shop counts them; empty for any other than these. */
export const version_type = isIos ? 1 : isAndroid ? 0 : ''

/** What the shop says of its newest version; absent when it doesn't answer. */
export async function getVersion(): Promise<AppVersion | undefined> {
  const reply = await request('/api/config/getVersion', { version_type }).catch(() => undefined)
  return reply && (isRecord(reply.data) ? reply.data : {})
}
