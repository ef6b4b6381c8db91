import { showToast } from '@/platform/dialogs'
import { isRecord, readAs, readJson } from '@/platform/json'
import { newestOnly } from '@/platform/newest'
import { noteChange } from './changes'
import type { Endpoint, NoFields, Reply } from './endpoint'
import { send } from './send'
import {
  currentLogin,
  dropToken,
  hasChangedElsewhere,
  loginTime,
  ownLogin,
  renewToken,
  storedToken,
} from './session'

export const lostText = '网络异常，请稍后重试'

/** The reason of a refusal for which the shop gives none. */
const failedText = '操作失败，请稍后重试'

/** The code of a request without an answer: less than any code of the shop. */
const lostCode = -Infinity

interface Reactions {
  /** The login has ended. The user must be told and get to the login screen. */
  loginEnded: (message: string) => void
  /** Returns false when the app knows already. */
  shopClosed: () => boolean
}

let reactions: Reactions = { loginEnded: () => undefined, shopClosed: () => false }

/** Sets what the app does about answers that concern all of it. */
export const reactToReplies = (chosen: Reactions) => {
  reactions = chosen
}

/** Fields may be left out where the endpoint requires none. Without them the request is a GET. */
type FieldsArgument<Fields> = [NoFields] extends [Fields] ? [fields?: Fields] : [fields: Fields]

/**
 * Asks the shop. Always resolves, also with refusals. A request without an answer is `lost`: its code is below 0, and
 * its message tells the user. When the login has ended or the shop has closed he is told already: only then the message
 * of a refusal is empty.
 *
 * What a user has begun belongs to his login, and to the customer whom he serves: an answer that arrives in the next one
 * is lost as well, so that nothing is sent behind it that would count for somebody else. Only that something was done for the
 * former customer still counts, or it would be done again.
 */
export const request = <Fields extends object, Data, Extra extends object>(
  endpoint: Endpoint<Fields, Data, Extra>,
  ...[fields]: FieldsArgument<Fields>
): Promise<Reply<Data, Extra>> => ask(endpoint, fields)

/** A page of a list. */
export const requestPage = <Fields extends object, Data, Extra extends object>(
  endpoint: Endpoint<Fields, Data, Extra>,
  fields: Omit<Fields, 'page' | 'page_size'> | undefined,
  page: { page: number; page_size: number },
): Promise<Reply<Data, Extra>> => ask(endpoint, { ...fields, ...page })

/** Whether the shop has refused as it knows no user. */
export const needsLogin = ({ code }: { code: number }) => code === -10009 || code === -10010

/** Whether the shop has refused; shows its message if so. Some replies only succeed with code 0. */
export function refused(reply: { code: number; message: string }, isRefused = reply.code < 0) {
  if (isRefused) showToast({ title: reasonOf(reply) })
  return isRefused
}

const onlySuccess = /^(操作|请求|查询|获取|添加|加入|加入购物车)?成功$|^(success|ok)$/i

/**
 * Why nothing came of a reply; empty when the user knows. With code 0 something was missing: the shop says what, or only
 * tells of success. Where it gives no reason, that is `otherwise`.
 */
export function reasonOf({ code, message }: { code: number; message: string }, otherwise = failedText) {
  if (code < 0) return message === failedText ? otherwise : message
  return (code === 0 && onlySuccess.test(message.trim()) ? '' : message) || otherwise
}

const beginLoggingIn = newestOnly()

async function ask<Data, Extra extends object>(
  endpoint: Endpoint<object, Data, Extra>,
  fields?: object,
): Promise<Reply<Data, Extra>> {
  const user = endpoint.own ? ownLogin : currentLogin
  const asking = user()
  hasChangedElsewhere()
  if (asking !== user()) return toReply(endpoint, lostReply(''))
  // Without data it only tells whether something was done, which stays true for the next customer.
  const reader = endpoint.data === undefined && !endpoint.extra ? ownLogin : user
  const reading = reader()
  const login = loginTime()
  const bringsLogin = endpoint.needs === 'token'
  const isNewest = bringsLogin ? beginLoggingIn() : () => true
  const isVisitor = !storedToken()
  const body = readReply(await send(endpoint.path, fields), endpoint.bare)
  if (endpoint.changes) noteChange()
  if (!body) return toReply(endpoint, lostReply(lostText))
  // A late answer to an earlier login must not change the current one.
  const current = login === loginTime() && isNewest()
  if (body.code === 8888) {
    if (current) reactions.loginEnded(body.message)
    return toReply(endpoint, lostReply(''))
  }
  if (body.code === -3 && reactions.shopClosed()) return toReply(endpoint, lostReply(''))
  if (current && body.refreshtoken) renewToken(body.refreshtoken)
  // Of several logins the one begun last counts.
  if (bringsLogin && !current) return toReply(endpoint, lostReply(''))
  if (!isVisitor && reading !== reader()) return toReply(endpoint, lostReply(''))
  if (!current || !needsLogin(body)) return toReply(endpoint, body)
  dropToken()
  if (isVisitor) return toReply(endpoint, body)
  reactions.loginEnded(body.message)
  return { ...toReply(endpoint, body), message: '' }
}

const lostReply = (message: string) => ({ code: lostCode, message, lost: true })

/** Gives an answer the form that its endpoint describes. */
function toReply<Data, Extra extends object>(
  { data: example, extra, needs }: Endpoint<object, Data, Extra>,
  body: { code: number; message: string; [field: string]: unknown },
) {
  const data = readAs(body.data, example)
  const lacks = body.code >= 0 && needs && !(isRecord(data) && data[needs])
  const { lost = false } = body
  const code = lacks ? -1 : body.code
  const isWordless = lacks || (code < 0 && !lost && !body.message.trim())
  const message = isWordless ? (needsLogin(body) ? '请先登录' : failedText) : body.message
  const timestamp = readAs(body.timestamp, 0) || Math.floor(Date.now() / 1000)
  const reply = { ...readAs(body, extra ?? {}), code, message, timestamp, lost, data }
  // The only place where the shape of an answer is assumed.
  return reply as Reply<Data, Extra>
}

/** Parses an answer. Absent when it isn't a reply, such as a proxy's error page. */
export function readReply(text: string | undefined, bare = false) {
  const body = readJson(text)
  if (bare && body !== undefined && !(isRecord(body) && 'code' in body)) {
    return { code: 0, message: '', refreshtoken: '', data: body }
  }
  if (!isRecord(body)) return undefined
  const { code, message, refreshtoken } = readAs(body, { code: NaN, message: '', refreshtoken: '' })
  return Number.isNaN(code) ? undefined : { ...body, code, message, refreshtoken }
}
