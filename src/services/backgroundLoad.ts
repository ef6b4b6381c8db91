import type { Fields, Path, Reply } from './endpoint'
import { answered, sendRequest } from './request'
import { newestOnly } from '@/platform/newest'
import { currentLogin } from './session'

/**
 * A load in the background: when it fails nothing happens. Answers are dropped after a newer request for the same or a
 * change of login.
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
