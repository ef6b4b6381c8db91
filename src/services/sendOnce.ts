import type { Reply } from './endpoint'
import { currentCustomer } from './session'

type Outcome = Pick<Reply, 'code' | 'message' | 'lost' | 'answered'>

interface Proof<Words extends unknown[], State> {
  /** Asks the shop for what the request changes. */
  ask: (...words: Words) => Promise<Pick<Reply<State>, 'code' | 'message' | 'data'>>
  /** Whether the shop's answer shows that the request was done. */
  isDone: (state: State, ...words: Words) => boolean
}

/** For a question that the shop answers by its code alone: makes the code the `state`. */
export const codeAsState = ({ code, message, answered }: Outcome) => ({
  code: answered ? 0 : code,
  message,
  data: code,
})

const uncertain = '网络异常，暂时无法确认是否已成功，请稍后重试'

/**
 * For requests that must not be made twice, nor be reported as failed when they have arrived. If the answer gets lost, the
 * shop is asked whether the request was done:
 *
 *     const close = sendOnce(() => request(closePointOrder, { order_id }), {
 *       ask: () => request(pointOrderInfo, { order_id }),
 *       isDone: ({ order_status }) => order_status === -1,
 *     })
 *     if (toastIfFailed(await close())) return
 *
 * If so, the reply has the code 0 and, instead of data, the `state` that `ask` has found. Otherwise it stays lost. The request
 * may still be on its way then, so the next call asks again before it sends anything.
 */
export function sendOnce<Words extends unknown[], Answer extends Outcome, State>(
  send: (...words: Words) => Promise<Answer>,
  { ask, isDone }: Proof<Words, State>,
) {
  /** The request that got no answer, if any. It only concerns the user who sent it. */
  let open: { reply: Answer; user: number } | undefined

  /** What became of a request without an answer; absent if it wasn't done. */
  async function outcome(reply: Answer, words: Words): Promise<(Answer & { state?: State }) | undefined> {
    const { code, message, data } = await ask(...words)
    // An empty message means that the user already knows why, such as after a change of login.
    if (code < 0) return { ...reply, lost: message !== '', message: message && uncertain }
    if (!isDone(data, ...words)) return undefined
    open = undefined
    return { ...reply, code: 0, message: '', lost: false, answered: true, state: data }
  }

  return async (...words: Words): Promise<Answer & { state?: State }> => {
    const user = currentCustomer()
    const earlier = open?.user === user && (await outcome(open.reply, words))
    if (earlier) return earlier
    open = undefined
    const reply = await send(...words)
    if (!reply.lost) return reply
    open = { reply, user }
    return (await outcome(reply, words)) ?? reply
  }
}

interface Comparison<Wish, State> {
  ask: Proof<[Wish], State>['ask']
  /** The state before the request, if it is known without asking the shop. */
  known?: () => State | undefined
  isDone: (now: State, before: State, wish: Wish) => boolean
  /**
   * The message when an earlier request without an answer turns out to have arrived, and the user now wants a different quantity.
   * The new request isn't sent, as the user has to know first. Without `tell`, requests for different wishes are independent.
   */
  tell?: (now: State) => string
}

/**
 * `sendOnce` for requests that add to something, such as goods to the cart: only a comparison with the state before shows whether
 * such a request has arrived.
 */
export function addOnce<Wish, Answer extends Outcome, State>(
  send: (wish: Wish, before: State) => Promise<Answer>,
  { ask, known, isDone, tell }: Comparison<NoInfer<Wish>, State>,
) {
  let sent: { wish: Wish; before: State } | undefined
  const isSent = (wish: Wish) => JSON.stringify(sent?.wish) === JSON.stringify(wish)

  const once = sendOnce(
    async (wish: Wish) => {
      let before = known?.()
      if (before === undefined) {
        const { code, message, data } = await ask(wish)
        // Nothing has been sent yet, so nothing is lost.
        if (code < 0) return { code, message, lost: false, answered: true, data: undefined }
        before = data
      }
      sent = { wish, before }
      return send(wish, before)
    },
    {
      ask,
      isDone: (now, wish) =>
        sent !== undefined && (isSent(wish) || tell !== undefined) && isDone(now, sent.before, sent.wish),
    },
  )

  return async (wish: Wish) => {
    const reply = await once(wish)
    if (!tell || reply.state === undefined || isSent(wish)) return reply
    return { ...reply, code: -1, message: tell(reply.state), state: undefined }
  }
}

/**
 * Keeps a separate `sendOnce` or `addOnce` for each thing, such as each package that can be put into the cart. If they shared
 * one, a request for one thing would make it forget the unanswered request for another.
 */
export function onePer<Id, Once>(make: (id: Id) => Once) {
  const made = new Map<Id, Once>()
  return (id: Id) => {
    const once = made.get(id) ?? make(id)
    made.set(id, once)
    return once
  }
}
