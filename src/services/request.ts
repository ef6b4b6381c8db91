import type { ApiResponse, Endpoints, Fields, Path, Reply } from './endpoint'
import { showModal } from '@/platform/dialogs'
import { isRecord, readJson, readRecord } from '@/platform/json'
import { storage } from '@/platform/storage'
import { config } from './config'
import { networkTimeout } from './routeTable'
import { currentLogin, dropToken, renewToken, storedToken } from './session'
import { useStore } from './appState'
import { redirectTo } from './navigation'

/** No connection, or no answer in time. */
export class LostRequest extends Error {}

export const lostText = '网络异常，请稍后重试'

/** The shop has closed. The app already shows that. */
export class StoreClosed extends Error {}

/** Fields are optional where the endpoint requires none. Without them the request is a GET. */
type FieldsOf<P extends Path> = Endpoints[P] extends { fields: infer Needed }
  ? Partial<Needed> extends Needed
    ? [fields?: Fields<P>]
    : [fields: Fields<P>]
  : [fields?: Fields<P>]

/**
 * Resolves with every answer, refusals included. Rejects with `LostRequest`, and after telling the user with false (the
 * login has ended) or `StoreClosed`.
 */
export const request = <P extends Path>(url: P, ...[fields]: FieldsOf<P>): Promise<Reply<P>> =>
  ask(url, fields)

/** The fields of a list, without the page. */
export type PageFields<P extends Path> = Omit<Fields<P>, 'page' | 'page_size'>

export const requestPage = <P extends Path>(
  url: P,
  fields: PageFields<P> | undefined,
  page: { page: number; page_size: number },
): Promise<Reply<P>> => ask(url, { ...fields, ...page })

interface RequestOptions<P extends Path> {
  url: P
  data?: Fields<P> | null
  /** Replaces the default headers. */
  header?: Record<string, string>
  /** False returns a promise instead of calling back. */
  async?: boolean
  success?: (reply: Reply<P>) => void
  /** With false when the login has ended. */
  fail?: (reason: unknown) => void
  complete?: () => void
}

/** The same with callbacks. Either `success` or `fail` is called, unless the shop has closed. */
export function sendRequest<P extends Path>(options: RequestOptions<P> & { async: false }): Promise<Reply<P>>
export function sendRequest<P extends Path>(options: RequestOptions<P>): void
export function sendRequest<P extends Path>(options: RequestOptions<P>) {
  const { url, data, header, success, fail, complete } = options
  const sent = ask(url, data ?? undefined, header)
  if (options.async === false) return sent
  void sent
    .then(success, (reason: unknown) => {
      if (!(reason instanceof StoreClosed)) fail?.(reason)
    })
    .finally(complete)
}

async function ask<P extends Path>(
  url: P,
  fields?: object,
  header?: Record<string, string>,
): Promise<Reply<P>> {
  const login = currentLogin()
  const reply = await send(url, fields, header)
  // A late answer to an earlier login must not change the current one.
  const current = login === currentLogin()
  if (reply.code === 8888) {
    if (current) void askToLogIn(reply.message)
    throw false
  }
  const store = useStore()
  if (reply.code === -3 && store.siteState > 0) {
    store.setSiteState(-3)
    redirectTo('/otherpages/storeclose/storeclose/storeclose', {}, 'reLaunch')
    throw new StoreClosed()
  }
  if (current && reply.refreshtoken) renewToken(reply.refreshtoken)
  if (current && (reply.code === -10009 || reply.code === -10010)) dropToken()
  // The only place where the shape of an answer is assumed.
  return reply as Reply<P>
}

/** Sent with every request. The caller's fields take precedence. */
const commonFields = () => ({
  app_type: 'app',
  app_type_name: 'APP',
  token: storedToken(),
  store_id: storage.get('store')?.store_id || undefined,
})

/** Objects are sent as JSON, absent fields not at all. */
function toForm(fields: object): URLSearchParams {
  const form = new URLSearchParams()
  for (const [name, value] of Object.entries(fields) as [string, unknown][]) {
    if (value === undefined) continue
    form.set(name, typeof value === 'object' && value ? JSON.stringify(value) : String(value ?? ''))
  }
  return form
}

async function send(url: string, fields?: object, header?: Record<string, string>): Promise<ApiResponse> {
  const address = config.baseUrl + url
  const form = toForm({ ...commonFields(), ...fields }).toString()
  const openid = storage.get('weapp_openid')
  const headers = {
    ...(header ?? { 'content-type': 'application/x-www-form-urlencoded;application/json' }),
    ...(openid ? { Openid: openid } : {}),
  }
  const signal = AbortSignal.timeout(networkTimeout)
  try {
    const answer = fields
      ? await fetch(address, { method: 'POST', body: form, headers, signal })
      : // With caching, equal requests would wait for each other.
        await fetch(`${address}?${form}`, { headers, signal, cache: 'no-store' })
    return readReply(await answer.text())
  } catch (cause) {
    throw new LostRequest(url, { cause })
  }
}

const noReply = { code: NaN, message: '', refreshtoken: '' }

/** Parses an answer. `code` is NaN when it isn't a reply, so that it never counts as success. */
export function readReply(text: string): ApiResponse {
  const body = readJson(text) ?? text
  if (!isRecord(body) || !('code' in body)) return { ...noReply, data: body }
  return { ...body, ...readRecord(body, noReply), data: body.data ?? undefined }
}

/** Rejects with `LostRequest` when the answer isn't a reply, such as a proxy's error page. */
export async function answered<Answer extends ApiResponse>(sent: Promise<Answer>): Promise<Answer> {
  const answer = await sent
  if (Number.isNaN(answer.code)) throw new LostRequest()
  return answer
}

let logoutShown = false

/** Many requests may find the login ended. The user is told once, and not again for five seconds. */
async function askToLogIn(message: string) {
  if (logoutShown) return
  logoutShown = true
  const confirmed = await showModal({ title: '提示', content: message, showCancel: false })
  setTimeout(() => {
    logoutShown = false
  }, 5000)
  if (!confirmed) return
  useStore().logOut()
  redirectTo('/otherpages/login/login/login')
}
