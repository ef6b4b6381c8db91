import { refusalWords } from '@/assumed'
import { showToast } from '@/platform/dialogs'
import { isRecord, readAs, readJson } from '@/platform/json'
import { newestOnly } from '@/platform/newest'
import { noteChange } from './changes'
import type { Endpoint, NoFields, Reply } from './endpoint'
import { forgetAhead, send } from './send'
import {
  currentCustomer,
  currentLogin,
  dropLogin,
  isLoggedIn,
  loginTime,
  renewToken,
  syncWithOtherTabs,
} from './session'

export const lostText = '网络异常，请稍后重试'

/** What the user reads when the shop refuses without a reason. */
export const failedText = '操作失败，请稍后重试'

/** The code of a request without an answer: less than any code of the shop. */
const lostCode = -Infinity

interface Reactions {
  /** Tells the user that the login has ended, and leads to the login screen. */
  loginEnded: (message: string) => void
  /** Shows that the shop has closed. Returns false if the app already knows. */
  shopClosed: () => boolean
}

let reactions: Reactions = { loginEnded: () => undefined, shopClosed: () => false }

/** Sets what the app does when an answer says that the login has ended or the shop has closed. */
export const reactToReplies = (chosen: Reactions) => {
  reactions = chosen
}

/** Fields may be left out where the endpoint requires none. */
type FieldsArgument<Fields> = [NoFields] extends [Fields] ? [fields?: Fields] : [fields: Fields]

/**
 * Sends a request to the shop. Always resolves, even when the shop refuses. A request without an answer is `lost`: its code is
 * below 0, and its message is for the user.
 *
 * A request belongs to the login, and to the customer whom a salesman serves. If either has changed when the answer comes, the
 * reply is neither `answered` nor `lost`. Its message is empty, as the user knows of the change. The caller must not send
 * anything more, because that would be for somebody else. An answer without data is different: it only says whether something
 * was done, so it stays valid when the customer changes. Otherwise the salesman would do the same again.
 */
export const request = <Fields extends object, Data, Extra extends object>(
  endpoint: Endpoint<Fields, Data, Extra>,
  ...[fields]: FieldsArgument<Fields>
): Promise<Reply<Data, Extra>> => ask(endpoint, fields)

/** `request` for questions: a busy shop then counts as one that hasn't answered. */
export const inquire: typeof request = async (endpoint, ...fields) =>
  busyAsLost(await request(endpoint, ...fields))

/** Asks for a page of a list. An answer without data is a failure, not an empty page. */
export const requestPage = async <Fields extends object, Data, Extra extends object>(
  endpoint: Endpoint<Fields, Data, Extra>,
  fields: Omit<Fields, 'page' | 'page_size'> | undefined,
  page: { page: number; page_size: number },
): Promise<Reply<Data, Extra>> =>
  busyAsLost(
    await ask(
      { strict: true, needs: endpoint.data !== undefined || undefined, ...endpoint },
      { ...fields, ...page },
    ),
  )

/** Whether the shop has refused because it finds no valid login. */
export const needsLogin = ({ code }: { code: number }) => code === -10009 || code === -10010

/** Whether the shop has refused. An ended login counts as a refusal, too. */
export const isRefused = ({ code }: { code: number }) => code < 0 && code !== lostCode

/**
 * Whether the shop itself has answered. A refusal without a reason in Chinese, such as "Too Many Requests", may come from a
 * server in front of it.
 */
export const hasSpoken = ({ answered, message }: Pick<Reply, 'answered' | 'message'>) =>
  answered && message !== failedText

/**
 * For replies to questions: a shop that says it is busy hasn't answered, so the reply becomes `lost`. When something was sent,
 * the same words are a refusal, and nothing was done.
 */
export const busyAsLost = <Answer extends Pick<Reply, 'code' | 'message' | 'answered' | 'lost'>>(
  reply: Answer,
) =>
  hasSpoken(reply) && reply.code < 0 && refusalWords.busy.test(reply.message)
    ? { ...reply, code: lostCode, answered: false, lost: true }
    : reply

/** Whether the shop has refused, or hasn't answered; tells the user why if so. */
export function toastIfFailed(reply: { code: number; message: string }, hasFailed = reply.code < 0) {
  if (hasFailed) showToast({ title: reasonOf(reply) })
  return hasFailed
}

/** Whether a message explains a refusal. A sum alone, a server's "Too Many Requests" and "操作成功" don't. */
const isReason = (message: string) =>
  /\p{Script=Han}/u.test(message) && !/^[^未不]{0,6}成功$/.test(message.trim())

/** Why a request has failed, for the user: empty if the user already knows, `otherwise` if the shop gives no reason. */
export function reasonOf({ code, message }: { code: number; message: string }, otherwise = failedText) {
  if (code < 0 && !message) return ''
  return isReason(message) && message !== failedText ? message : otherwise
}

/** Also leads to the login screen. */
export const tellLoginEnded = ({ message }: { message: string }) =>
  reactions.loginEnded(isReason(message) ? message : '')

const beginLoggingIn = newestOnly()

async function ask<Data, Extra extends object>(
  endpoint: Endpoint<object, Data, Extra>,
  fields?: object,
): Promise<Reply<Data, Extra>> {
  const user = endpoint.own ? currentLogin : currentCustomer
  const asking = user()
  syncWithOtherTabs()
  if (asking !== user()) return toReply(endpoint, over)
  // An answer without data only says whether something was done. That stays true when the salesman's customer changes.
  const bringsData = endpoint.data !== undefined || endpoint.extra
  const reader = bringsData ? user : currentLogin
  const reading = reader()
  const login = loginTime()
  const bringsLogin = endpoint.needs === 'token'
  const isNewest = bringsLogin ? beginLoggingIn() : () => true
  const isVisitor = !isLoggedIn()
  const body = readReply(await send(endpoint.path, fieldsFor(endpoint, fields)), endpoint.bare)
  if (endpoint.changes) noteChange()
  if (!body) return toReply(endpoint, isVisitor || asking === user() ? lost : over)
  // A late answer to an earlier login must not change the current one.
  const isCurrent = login === loginTime() && isNewest()
  const isLoggedOut = body.code === 8888
  if (isLoggedOut) {
    if (isCurrent) tellLoginEnded(body)
    return toReply(endpoint, refusedAtEnd)
  }
  const isShopClosed = body.code === -3
  if (isShopClosed) {
    // The closed shop has also answered the requests sent ahead. Those answers must be gone when it opens again.
    forgetAhead()
    if (reactions.shopClosed()) return toReply(endpoint, over)
  }
  if (isCurrent && body.refreshtoken) renewToken(body.refreshtoken)
  // If several logins are under way, the one begun last wins.
  if (bringsLogin && !isCurrent) return toReply(endpoint, over)
  const isForFormerUser = !isVisitor && reading !== reader()
  if (isForFormerUser) return toReply(endpoint, over)
  const endsLogin = !isVisitor && isCurrent && needsLogin(body)
  if (!endsLogin) return toReply(endpoint, body)
  dropLogin()
  tellLoginEnded(body)
  return toReply(endpoint, refusedAtEnd)
}

const lost = { code: lostCode, message: lostText, lost: true, answered: false }
/** Replaces an answer when the login or the salesman's customer has changed, or the shop has closed. */
const over = { code: lostCode, message: '', answered: false }
/** The shop itself has said that the login has ended, so it has done nothing. */
const refusedAtEnd = { ...over, code: -1 }

/** An endpoint with fields is called by POST, even when none are given, unless it has `mayGet`. */
const fieldsFor = (endpoint: Endpoint<object, unknown, object>, fields?: object) =>
  fields ?? ('fields' in endpoint && !endpoint.mayGet ? {} : undefined)

const hasNeeded = (data: unknown, needs?: string | true) =>
  !needs || (needs === true ? data !== undefined : isRecord(data) && Boolean(data[needs]))

/** Gives an answer the form that its endpoint describes. */
function toReply<Data, Extra extends object>(
  endpoint: Endpoint<object, Data, Extra>,
  body: { code: number; message: string; [field: string]: unknown },
) {
  const { data: example, extra, needs, anyCode } = endpoint
  // Otherwise {"code":429,"message":"Too Many Requests"} would be read as an empty cart.
  const strict = endpoint.strict || ('data' in endpoint && !('data' in body))
  const data = readAs(body.data, example)
  const { lost = false, answered = true } = body
  const isGiven = (body.data ?? '') !== ''
  const isSuccess = (anyCode && !needsLogin(body)) || (strict ? body.code === 0 : body.code >= 0)
  const isGood = isSuccess && hasNeeded(isGiven ? data : undefined, needs)
  const code = isGood ? Math.max(body.code, 0) : Math.min(body.code, -1)
  const isWordless = answered && !isGood && !isReason(body.message)
  const message = isWordless ? (needsLogin(body) ? '请先登录' : failedText) : body.message
  const timestamp = readAs(body.timestamp, 0) || Math.floor(Date.now() / 1000)
  const reply = { ...readAs(body, extra ?? {}), code, message, timestamp, answered, lost, data }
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
