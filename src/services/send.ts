import { networkTimeout } from '@/platform/network'
import { stored } from '@/platform/storage'
import { config } from './config'
import { token } from './token'

/** The store that the customer has chosen. */
const chosenStore = stored('store', { store_id: 0 })
const openid = stored('weapp_openid', '')

/** Sent with every request. The caller's fields take precedence. */
const commonFields = () => ({
  app_type: 'app',
  app_type_name: 'APP',
  token: token.get() || undefined,
  store_id: chosenStore.get()?.store_id || undefined,
})

/** Objects are sent as JSON, absent fields not at all. */
function toForm(fields: object): string {
  const form = new URLSearchParams()
  for (const [name, value] of Object.entries(fields) as [string, unknown][]) {
    if (value === undefined) continue
    form.set(name, typeof value === 'object' && value ? JSON.stringify(value) : String(value ?? ''))
  }
  return form.toString()
}

let held: Promise<void> | undefined

/** Makes all requests from now on wait for this promise. */
export function holdRequests(until: Promise<void>) {
  held = until
  void until.then(() => {
    if (held === until) held = undefined
  })
}

async function ask(address: string, options: RequestInit): Promise<string | undefined> {
  if (held) await held
  const waiting = new AbortController()
  const timer = setTimeout(() => waiting.abort(), networkTimeout)
  try {
    return await (await fetch(address, { ...options, signal: waiting.signal })).text()
  } catch {
    return undefined
  } finally {
    clearTimeout(timer)
  }
}

/** Answers to requests that were sent before the code that needs them had loaded. */
const ahead = new Map<string, Promise<string | undefined>>()

/** Sends a request to the shop, by POST if fields are given. Resolves with the text of the answer; absent if none came. */
export function send(path: string, fields?: object): Promise<string | undefined> {
  const address = config.baseUrl + path
  const form = toForm({ ...commonFields(), ...fields })
  const answer = ahead.get(path + form)
  ahead.delete(path + form)
  if (answer) return answer
  const headers = {
    'content-type': 'application/x-www-form-urlencoded;application/json',
    ...(openid.get() ? { Openid: openid.get() } : {}),
  }
  return fields
    ? ask(address, { method: 'POST', body: form, headers })
    : // With caching, equal requests would wait for each other.
      ask(`${address}?${form}`, { headers, cache: 'no-store' })
}

/** Sends a request before the code that needs it has loaded: `send` then finds its answer. Resolves like `send`. */
export function sendAhead(path: string, fields?: object) {
  const answer = send(path, fields)
  ahead.set(path + toForm({ ...commonFields(), ...fields }), answer)
  return answer
}

/** Resolves when the requests sent ahead have been answered. */
export const aheadAnswered = () => Promise.all(ahead.values())

export const forgetAhead = () => ahead.clear()
