import type { Reply } from './endpoint'
import { currentCustomer } from './session'

type Outcome = Pick<Reply, 'code' | 'message' | 'lost' | 'answered'>

interface Proof<Words extends unknown[], State> {
  /** Asks the shop for what the request changes. */
  ask: (...words: Words) => Promise<Pick<Reply<State>, 'code' | 'message' | 'data'>>
  /** Whether that shows it to be done. */
  isDone: (state: State, ...words: Words) => boolean
}

/** The state for a question that the shop answers with the code alone. */
export const codeAsState = ({ code, message, answered }: Outcome) => ({
  code: answered ? 0 : code,
  message,
  data: code,
})

const uncertain = '网络异常，暂时无法确认是否已成功，请稍后重试'

/**
 * For requests that must not be made twice, or be called failed when they have arrived. After a lost answer the shop is
 * asked what became of it:
 *
 *     const close = sendOnce(() => request(closePointOrder, { order_id }), {
 *       ask: () => request(pointOrderInfo, { order_id }),
 *       isDone: ({ order_status }) => order_status === -1,
 *     })
 *     if (toastIfFailed(await close())) return
 *
 * When it is done, the reply has the code 0 and no data but the `state` that the shop has told. Otherwise it stays lost.
 * It may still be on its way then, so the next call asks again before it sends anything.
 */
export function sendOnce<Words extends unknown[], Answer extends Outcome, State>(
  send: (...words: Words) => Promise<Answer>,
  { ask, isDone }: Proof<Words, State>,
) {
  /** Has got no answer. It only counts for the user who has sent it. */
  let open: { reply: Answer; user: number } | undefined

  /** What became of it; absent when it isn't done. */
  async function outcome(reply: Answer, words: Words): Promise<(Answer & { state?: State }) | undefined> {
    const { code, message, data } = await ask(...words)
    // Without a message it isn't this user's any more.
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
  /** The state before, where it is known without a question. */
  known?: () => State | undefined
  isDone: (now: State, before: State, wish: Wish) => boolean
  /**
   * What the user is told when he wants another number, and the former has turned out to have arrived: nothing is added to that
   * before he knows. Without it, other wishes have nothing to do with each other.
   */
  tell?: (now: State) => string
}

/**
 * The same for what adds to something, such as goods to the cart: only a comparison with the state before shows whether it has
 * arrived.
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
        // Nothing has been sent that may have arrived.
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
 * One of them for each thing, such as a package that is put into the cart: what is unknown about one says nothing about the
 * others, and isn't forgotten for them.
 */
export function onePer<Id, Once>(make: (id: Id) => Once) {
  const made = new Map<Id, Once>()
  return (id: Id) => {
    const once = made.get(id) ?? make(id)
    made.set(id, once)
    return once
  }
}
