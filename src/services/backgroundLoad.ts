import type { Fields, Path, Reply } from '@/contract/endpoints'
import { answered, sendRequest } from '@/services/api'
import { newestOnly } from '@/services/newest'
import { currentLogin } from '@/services/session'

/**
 * A load that the user hasn't asked for: one that fails changes nothing. Neither does an answer that comes after a
 * newer request for the same, or after the login has changed.
 */
export function backgroundLoad<P extends Path>(url: P, take: (reply: Reply<P>) => void, data?: Fields<P>) {
  const begin = newestOnly()
  return async () => {
    const isNewest = begin()
    const login = currentLogin()
    const reply = await answered(sendRequest({ url, data, async: false })).catch(() => undefined)
    if (reply && isNewest() && login === currentLogin()) take(reply)
  }
}
