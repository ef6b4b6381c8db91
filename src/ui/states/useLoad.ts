import { onScopeDispose, shallowReactive, watch } from 'vue'
import { newestOnly } from '@/platform/newest'
import { startRetries } from '@/platform/retries'
import { isOnTop, onShow, useScreen } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import { busyAsLost, needsLogin, reasonOf } from '@/services/request'
import { currentCustomer, isLoggedIn, currentLogin } from '@/services/session'

export interface Load<Data> {
  /** What the newest good answer brought; absent until there was one. */
  data: Data | undefined
  /** Loading has failed; the shop's message, or that there was no answer. */
  failure: string | undefined
  /** It has failed, or was dropped, for want of a login. */
  needsLogin: boolean
  /** It has failed without an answer. */
  lost: boolean
  busy: boolean
  load: () => Promise<void>
}

export interface LoadOptions<Data, Extra extends object> {
  /** `code` 0 or more unless given. */
  succeeded?: (reply: Reply<Data, Extra>) => boolean
  /**
   * Called with every good answer, also after a quiet load. What happens once in a visit, such as a popup that opens by
   * itself, is for the first one; a form that is filled in needs `form`.
   */
  loaded?: (reply: Reply<Data, Extra>, isFirst: boolean) => void
  /** Called when the shop has refused, not when there was no answer, nor after a quiet load. */
  refused?: (reply: Reply<Data, Extra>) => void
  /** It may have ended when the screen shows again, like an offer: then the reason of a refusal takes its place. */
  mayEnd?: boolean
  /** Keeps what it has loaded, which never changes. */
  once?: boolean
  /** Keeps what it has loaded, as the user has changed it since. It stays also when a salesman gets another customer. */
  form?: boolean
  /** It stays when a salesman gets another customer: it is the salesman's own, or is being changed for the former one. */
  stays?: () => boolean
  /** Waits for the first call of `load`. */
  lazy?: boolean
  /** Only for who is logged in: waits for the login. */
  membersOnly?: boolean
  /** Only while this holds; loads as soon as it does. */
  when?: () => boolean
}

/**
 * Loads what has changed or ended, such as an order that can't be paid any more. When the shop refuses to show it, its reason
 * takes the place of what was there.
 */
export async function loadAnew(load: Load<unknown>) {
  await load.load()
  if (load.failure !== undefined && !load.lost) load.data = undefined
}

/** Neither data nor the reason of a failure have come yet. */
export const isUnknown = ({ data, failure }: Pick<Load<unknown>, 'data' | 'failure'>) =>
  data === undefined && failure === undefined

/** Functions among the data may have changed, although they look the same. */
const textOf = (data: unknown) =>
  JSON.stringify(data, (_, value: unknown) => (typeof value === 'function' ? Math.random() : value))

/**
 * Loads what a screen shows, for `<load-view>`, and quietly again whenever the screen shows: what is there stays until the
 * new answer, and also when that is a refusal. A lost request is sent again after some seconds and when the connection
 * returns. The newest answer wins; one that says nothing new leaves `data` as it is.
 */
export function useLoad<Data, Extra extends object = object>(
  ask: () => Promise<Reply<Data, Extra>>,
  {
    succeeded = ({ code }) => code >= 0,
    loaded,
    refused,
    mayEnd,
    form,
    once = form,
    stays = () => form === true,
    lazy,
    membersOnly,
    when = () => true,
  }: LoadOptions<Data, Extra> = {},
): Load<Data> {
  const screen = useScreen()
  const begin = newestOnly()
  /** It has been asked for at least once. */
  let wasAsked = false
  /** The next show loads anew. */
  let stale = false
  /** The login in which `data` was loaded. */
  let login = 0
  const mayAsk = () => (!membersOnly || isLoggedIn()) && when()
  const retries = startRetries(tryAgain)

  const state = shallowReactive<Load<Data>>({
    data: undefined,
    failure: undefined,
    needsLogin: false,
    lost: false,
    busy: false,
    load: () => run(),
  })

  async function run(isQuiet = false) {
    const isNewest = begin()
    wasAsked = true
    stale = false
    state.busy = true
    const reply = busyAsLost(await ask())
    if (!isNewest()) return
    state.busy = false
    state.lost = !reply.answered
    if (state.lost) retries.lost()
    else retries.answered()
    if (succeeded(reply)) {
      state.failure = undefined
      state.needsLogin = false
      login = currentLogin()
      const isFirst = state.data === undefined
      const isNews = state.data === undefined || textOf(reply.data) !== textOf(state.data)
      if (isNews) state.data = reply.data
      loaded?.(reply, isFirst)
    } else if (!isQuiet || state.data === undefined || (mayEnd && reply.answered)) {
      if (isQuiet) state.data = undefined
      state.needsLogin = needsLogin(reply)
      state.failure = reasonOf(reply, '加载失败，请稍后重试')
      if (reply.answered) refused?.(reply)
    }
  }

  function tryAgain() {
    if ((state.lost || stale) && !state.busy && mayAsk() && isOnTop(screen)) void run(true)
  }

  // What one user was shown is not for the next.
  watch(currentCustomer, () => {
    if (!wasAsked && lazy) return
    if (state.data !== undefined && login === currentLogin() && stays()) return
    begin()
    const needsLogin = Boolean(membersOnly) && !isLoggedIn()
    Object.assign(state, { data: undefined, failure: undefined, needsLogin, busy: false })
    stale = true
    tryAgain()
  })

  watch(when, () => {
    if ((wasAsked || !lazy) && mayAsk() && isOnTop(screen)) void run(true)
  })

  /** The load below serves the first show, unless the screen is still hidden: a tab can change behind others. */
  let isFresh = isOnTop(screen)
  onShow(() => {
    const isDue = wasAsked ? !isFresh && !(once && state.data !== undefined) : !lazy
    if (isDue && mayAsk()) void run(true)
    else tryAgain()
    isFresh = false
  })
  onScopeDispose(() => {
    begin()
    retries.stop()
  })

  if (!lazy && mayAsk()) void run()
  return state
}
