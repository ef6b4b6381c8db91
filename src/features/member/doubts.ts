import { anything, readAs } from '@/platform/json'
import { networkTimeout } from '@/platform/network'
import { isHalfDayOld } from '@/platform/storage'
import { wait } from '@/platform/wait'
import { isRefused } from '@/services/request'
import { currentCustomer, isOwnLogin } from '@/services/session'
import { leftOpen } from './leftOpen'

/** What members have sent, until they know what became of it. */
const doubts = leftOpen('doubts', {
  kind: '',
  /** When its answer got lost, in milliseconds; 0 while somebody waits for it. */
  lost: 0,
  /** Nobody could tell the member, so he looks for it himself: as long as that holds, he may send another one. */
  isLeftToHim: false,
  /** What the question for it needs. */
  about: anything,
})
type Doubt = ReturnType<typeof doubts.own>[number]

const isSame = (one: Doubt, other: Doubt) => one.kind === other.kind && one.time === other.time

/** For `lost`: the shop has had enough time since. 0 would mean that somebody still waits for the answer. */
const longAgo = 1

/** Milliseconds for which a busy shop may go on with what it was asked. */
const workingTime = 20_000

/**
 * Whether the shop has had the time for it. Unless its loss is known, another tab may still wait for the answer. What comes from
 * the future is older than the phone's clock.
 */
const isOver = ({ time, lost }: Pick<Doubt, 'time' | 'lost'>) =>
  Math.abs(Date.now() - (lost || time)) > workingTime + (lost ? 0 : networkTimeout)

/** Waits until no tab waits for an answer to such a thing any more, or only because the shop is very slow. */
export async function untilAnswered(kind: string) {
  const isAwaited = (doubt: Doubt) =>
    doubt.kind === kind && !doubt.lost && Math.abs(Date.now() - doubt.time) < workingTime
  while (doubts.possible().some(isAwaited)) await wait(200)
}

/**
 * In the place of what came of it: there is nothing of it (yet), the shop can't tell, however often it is asked, or it doesn't tell
 * now.
 */
export type Unfound = 'nothing' | 'untellable' | 'silent'

export interface Question<About, Result extends object> {
  kind: string
  about: About
  /** What came of it. */
  ask: (about: About) => Promise<Result | Unfound>
}

/** In place of an answer when nothing was sent. As after a lost one, the user has to find out first. */
const unsent = {
  code: -Infinity,
  message: '上一次提交还在确认中，请稍后再试',
  lost: true,
  answered: false,
  data: undefined,
  timestamp: 0,
}

/**
 * For orders, payouts and whatever else costs money when it is made twice. What was sent without an answer is in doubt until the
 * user has heard what became of it, also after a reload and in the member's next login:
 *
 *     const result = await order.settle()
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

  /** Sends it, unless there is another one, which `settle` or `forget` ends. A refusal leaves no doubt. */
  async function send<Answer extends { code: number }>(about: About, request: () => Promise<Answer>) {
    const earlier = doubts.possible().filter(isMine)
    // Another tab may have sent it since `settle`.
    if (earlier.some(({ isLeftToHim }) => !isLeftToHim)) return unsent
    const doubt = doubts.put({ kind, about, lost: 0, isLeftToHim: false }, isMine)
    const without = (all: Doubt[]) => all.filter((each) => !isSame(each, doubt))
    // Another tab may have found it and forgotten it since, but here nobody knows yet.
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
   * Asks what became of the last one, as long as `isWanted`, until the shop has told or has had the time for it. After 'nothing',
   * another may be sent. Something that is there stays until `forget`: the user has to hear of it. So does what isn't there, while
   * nobody waits to hear that. `own` is what the screen itself has sent: it is asked for also when another tab has told the user of
   * it meanwhile, so that it isn't remembered any more.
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
      // Another tab has got the answer: from now on the shop tells what holds.
      doubt = find() ?? { ...doubt, lost: longAgo }
    }
    return 'nothing'
  }

  return {
    /** What is in doubt, as far as the member is known. */
    get: () => {
      const doubt = find()
      return doubt && readAs(doubt.about, example)
    },
    /** Whether the user may have one. After a login only the shop knows what is his. */
    isPossible: () => doubts.possible().some(isOfKind),
    forget,
    leaveToHim: () =>
      doubts.change((all) => all.map((doubt) => (isMine(doubt) ? { ...doubt, isLeftToHim: true } : doubt))),
    isLeftToHim: () => find()?.isLeftToHim === true,
    /** Keeps what the shop has told of it in its place. */
    keep: (about: About) => void doubts.put({ kind, about, lost: longAgo, isLeftToHim: false }, isMine),
    send,
    settle,
  }
}
