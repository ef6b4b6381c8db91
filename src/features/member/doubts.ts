import { anything, readAs } from '@/platform/json'
import { networkTimeout } from '@/platform/network'
import { isHalfDayOld } from '@/platform/storage'
import { wait } from '@/platform/wait'
import { isRefused } from '@/services/request'
import { currentCustomer, isOwnLogin } from '@/services/session'
import { leftOpen } from './leftOpen'

/** What members have sent to the shop, until they know what became of it. */
const doubts = leftOpen('doubts', {
  kind: '',
  /** When the answer got lost, in milliseconds; 0 while a tab still waits for it. */
  lost: 0,
  /**
   * The shop couldn't say what became of the request, so the member was asked to look in the records. As long as the shop still
   * can't say, the member may send a new request.
   */
  isLeftToHim: false,
  /** What `Question.ask` needs to find what was sent. */
  about: anything,
})
type Doubt = ReturnType<typeof doubts.own>[number]

const isSame = (one: Doubt, other: Doubt) => one.kind === other.kind && one.time === other.time

/** Value of `lost` for an answer lost long ago. Not 0, which means that a tab still waits. */
const longAgo = 1

/** How many milliseconds a busy shop may still work on a request. */
const workingTime = 20_000

/**
 * Whether the shop has had enough time for the request. If the answer isn't known to be lost, another tab may still wait for it,
 * up to the network's timeout. A time in the future was noted before the phone's clock was put back, so it counts as long ago.
 */
const isOver = ({ time, lost }: Pick<Doubt, 'time' | 'lost'>) =>
  Math.abs(Date.now() - (lost || time)) > workingTime + (lost ? 0 : networkTimeout)

/** Waits until no tab is waiting for an answer of this kind any more, or until the answer takes very long. */
export async function untilAnswered(kind: string) {
  const isAwaited = (doubt: Doubt) =>
    doubt.kind === kind && !doubt.lost && Math.abs(Date.now() - doubt.time) < workingTime
  while (doubts.possible().some(isAwaited)) await wait(200)
}

/**
 * Why there is no result. 'nothing': the shop has no such thing, or not yet. 'untellable': the shop can't say, however often it
 * is asked. 'silent': the shop doesn't answer now.
 */
export type Unfound = 'nothing' | 'untellable' | 'silent'

export interface Question<About, Result extends object> {
  kind: string
  about: About
  /** Asks the shop what became of the request. */
  ask: (about: About) => Promise<Result | Unfound>
}

/** In place of a reply, when nothing was sent because an earlier request is in doubt. The user first has to find out about it. */
const unsent = {
  code: -Infinity,
  message: '上一次提交还在确认中，请稍后再试',
  lost: true,
  answered: false,
  data: undefined,
  timestamp: 0,
}

/**
 * For requests that cost money when made twice, such as orders or payouts. One without an answer is in doubt until the user knows
 * what became of it, even after a reload or a new login. With `order = doubtAbout(…)`:
 *
 *     const result = await order.settle(isWanted)
 *     if (result === 'nothing') reply = await order.send({ id }, () => request(…))
 *     if (reply.code >= 0) order.forget()
 */
export function doubtAbout<About extends object, Result extends object>({
  kind,
  about: example,
  ask,
}: Question<About, Result>) {
  const isOfKind = (doubt: Doubt) => doubt.kind === kind && !(doubt.isLeftToHim && isHalfDayOld(doubt))
  const isMine = (doubt: Doubt) => isOfKind(doubt) && isOwnLogin(doubt.login)
  const find = () => doubts.own().find(isOfKind)
  const forget = () => doubts.change((all) => all.filter((doubt) => !isMine(doubt)))

  /**
   * Sends a request. While an earlier one is in doubt, it does so only after `leaveToUser`. `settle` or `forget` ends a doubt. A
   * refused request doesn't cause any.
   */
  async function send<Answer extends { code: number }>(about: About, request: () => Promise<Answer>) {
    const earlier = doubts.possible().filter(isMine)
    // Another tab may have sent one since `settle`.
    if (earlier.some(({ isLeftToHim }) => !isLeftToHim)) return unsent
    const doubt = doubts.put({ kind, about, lost: 0, isLeftToHim: false }, isMine)
    const without = (all: Doubt[]) => all.filter((each) => !isSame(each, doubt))
    // Restores the doubt if another tab has settled it: in this tab, the user doesn't know the result yet.
    const lose = () => doubts.change((all) => [...without(all), { ...doubt, lost: Date.now() }])
    // Nobody gets the answer when the page is left.
    window.addEventListener('pagehide', lose)
    const answer = await request()
    window.removeEventListener('pagehide', lose)
    if (isRefused(answer)) doubts.change((all) => [...without(all), ...earlier])
    else lose()
    return answer
  }

  /**
   * Asks what became of the last request until the shop knows, has had enough time, or `isWanted()` is false. After 'nothing', a
   * new one may be sent.
   *
   * A found result is kept until `forget`, because the user has to hear of it. 'nothing' ends the doubt here if `isWanted()`
   * still holds.
   *
   * `own` is this screen's own request. The shop is asked about it even if another tab has settled it.
   */
  async function settle(isWanted: () => boolean, own?: About): ReturnType<typeof ask> {
    if (!own && !doubts.possible().some(isOfKind)) return 'nothing'
    const user = currentCustomer()
    const isKnown = await doubts.find()
    if (!isKnown || user !== currentCustomer()) return 'silent'
    let doubt: Pick<Doubt, 'about' | 'lost' | 'time'> | undefined =
      find() ?? (own && { about: own, lost: longAgo, time: 0 })
    while (doubt) {
      const isLast = isOver(doubt)
      const result = await ask(own ?? readAs(doubt.about, example))
      if (user !== currentCustomer()) return 'silent'
      if (result === 'nothing' && isLast && isWanted()) forget()
      if (typeof result === 'object' || isLast) return result
      if (!isWanted()) return 'silent'
      await wait(1000)
      if (user !== currentCustomer()) return 'silent'
      // If the doubt is gone, another tab has settled it. So the shop has finished, and its next answer is final.
      doubt = find() ?? { ...doubt, lost: longAgo }
    }
    return 'nothing'
  }

  return {
    /** What is in doubt, once it is known who the member is. */
    get: () => {
      const doubt = find()
      return doubt && readAs(doubt.about, example)
    },
    /** Whether the user may have something in doubt. Uncertain until the shop says who has logged in. */
    isPossible: () => doubts.possible().some(isOfKind),
    forget,
    leaveToUser: () =>
      doubts.change((all) => all.map((doubt) => (isMine(doubt) ? { ...doubt, isLeftToHim: true } : doubt))),
    isLeftToUser: () => find()?.isLeftToHim === true,
    /** Keeps what the shop has said about the request, in place of what was sent. */
    keep: (about: About) => void doubts.put({ kind, about, lost: longAgo, isLeftToHim: false }, isMine),
    send,
    settle,
  }
}
