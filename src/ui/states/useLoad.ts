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
  /** Why loading has failed: the shop's message, or that there was no answer. */
  failure: string | undefined
  /** It has failed, or was dropped, because the user has to log in. */
  needsLogin: boolean
  /** It has failed without an answer. */
  lost: boolean
  busy: boolean
  load: () => Promise<void>
}

export interface LoadOptions<Data, Extra extends object> {
  /** Without it, a `code` of 0 or more is a success. */
  succeeded?: (reply: Reply<Data, Extra>) => boolean
  /**
   * Called with every successful answer, even after a quiet load. What happens once in a visit, such as a popup that opens by
   * itself, is only for the first one. If the answer fills in a form, set `form`, or a reload would overwrite what the user
   * has entered.
   */
  loaded?: (reply: Reply<Data, Extra>, isFirst: boolean) => void
  /** Called when the user sees that the shop has refused: not for a lost answer, nor when a quiet load keeps the data. */
  refused?: (reply: Reply<Data, Extra>) => void
  /** For what may end while the screen is hidden, like an offer: the reason of a refusal then replaces the data. */
  mayEnd?: boolean
  /** For what never changes: once loaded, it isn't loaded again when the screen shows. */
  once?: boolean
  /** For a form that the user fills in: like `once`, and the data also stays when a salesman switches customers. */
  form?: boolean
  /**
   * Whether the data stays when a salesman switches customers: it may be the salesman's own, or be edited for the former
   * customer.
   */
  stays?: () => boolean
  /** Waits for the first call of `load`. */
  lazy?: boolean
  /** Only for logged-in users: waits for the login. */
  membersOnly?: boolean
  /** Loads only while this is true, and as soon as it becomes true. */
  when?: () => boolean
}

/**
 * Loads something again that has changed or may have ended, such as an order that can't be paid any more. If the shop refuses,
 * its reason replaces the data.
 */
export async function loadAnew(load: Load<unknown>) {
  await load.load()
  if (load.failure !== undefined && !load.lost) load.data = undefined
}

/** Neither data nor a failure has arrived yet. */
export const isUnknown = ({ data, failure }: Pick<Load<unknown>, 'data' | 'failure'>) =>
  data === undefined && failure === undefined

/** Functions among the data may have changed, although they look the same. */
const textOf = (data: unknown) =>
  JSON.stringify(data, (_, value: unknown) => (typeof value === 'function' ? Math.random() : value))

/**
 * Loads what a screen shows, for `<load-view>`, and quietly loads it again whenever the screen shows. The old data stays until
 * new data arrives, even if the shop refuses. A lost request is sent again after some seconds and when the connection returns.
 * The newest answer wins. `data` only changes when its content does.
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

  // One user's data must not be shown to the next.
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

  /**
   * The first load, below, also serves the first show, unless the screen is hidden: a component can be created on a tab that
   * other screens cover.
   */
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
