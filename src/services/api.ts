import type { ApiResponse, Endpoints, Fields, Path, Reply } from '@/contract/endpoints'
import { showModal } from '@/platform/dialogs'
import { isRecord } from '@/platform/json'
import { storage } from '@/platform/storage'
import { config } from './config'
import { networkTimeout } from './routeTable'
import { currentLogin, dropToken, renewToken, storedToken } from './session'
import { useStore } from './store'
import { redirectTo } from './util/navigation'

/** The shop didn't answer: no connection, or no answer in time. */
export class LostRequest extends Error {}

export const lostText = '网络异常，请稍后重试'

/** The shop has closed, and the app is already showing that. */
export class StoreClosed extends Error {}

/** Fields may be left out where none is needed; without any the request is a GET. */
type FieldsOf<P extends Path> = Endpoints[P] extends { fields: infer Needed }
  ? Partial<Needed> extends Needed
    ? [fields?: Fields<P>]
    : [fields: Fields<P>]
  : [fields?: Fields<P>]

/**
 * Asks the shop. The promise brings every answer that is the caller's business, refusals included; it is rejected
 * with false when the login has ended, and with `StoreClosed` or `LostRequest`. The user is told of the first two.
 */
export const request = <P extends Path>(url: P, ...[fields]: FieldsOf<P>): Promise<Reply<P>> =>
  ask(url, fields)

/** What a list's endpoint takes beside the page. */
export type PageFields<P extends Path> = Omit<Fields<P>, 'page' | 'page_size'>

/** Asks for one page of a list. */
export const requestPage = <P extends Path>(
  url: P,
  fields: PageFields<P> | undefined,
  page: { page: number; page_size: number },
): Promise<Reply<P>> => ask(url, { ...fields, ...page })

interface RequestOptions<P extends Path> {
  url: P
  data?: Fields<P> | null
  /** Replaces the default header. */
  header?: Record<string, string>
  /** False for a promise in the place of the callbacks. */
  async?: boolean
  success?: (reply: Reply<P>) => void
  /** Gets false when the login has ended. */
  fail?: (reason: unknown) => void
  complete?: () => void
}

/** The same with callbacks, of which exactly one of `success` and `fail` runs unless the shop has closed. */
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
  // An answer to an earlier login has no say over the present one.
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
  // The one place where the shop's word is taken for the shape of its answers.
  return reply as Reply<P>
}

/** The fields that every request carries; the caller's own replace them. */
export const commonFields = () => ({
  app_type: 'app',
  app_type_name: 'APP',
  token: storedToken(),
  store_id: storage.get('store')?.store_id,
})

/** Writes fields as a form; a structure travels as JSON text, an absent field not at all. */
export function toForm(fields: object): URLSearchParams {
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
      : // The browser would keep equal requests waiting for each other, to answer them from its cache.
        await fetch(`${address}?${form}`, { headers, signal, cache: 'no-store' })
    return readReply(await answer.text())
  } catch (cause) {
    throw new LostRequest(url, { cause })
  }
}

/** Judges an answer by its body alone. One that is no reply has no code, which is no success to anyone. */
export function readReply(text: string): ApiResponse {
  let body: unknown = text
  try {
    body = JSON.parse(text)
  } catch {
    // Handed on as the text it is.
  }
  if (!isRecord(body) || !('code' in body)) return { code: NaN, message: '', data: body }
  const message = typeof body.message === 'string' ? body.message : ''
  return { ...body, code: Number(body.code), message, data: body.data ?? undefined }
}

/** Makes an answer that is no reply, such as a proxy's error page, count as lost. */
export async function answered<Answer extends ApiResponse>(request: Promise<Answer>): Promise<Answer> {
  const answer = await request
  if (Number.isNaN(answer.code)) throw new LostRequest()
  return answer
}

let logoutShown = false

/** However many requests find the login ended, the user is told once, and not again for five seconds. */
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
