import { ref } from 'vue'
import { anything, readAs } from '@/platform/json'
import { networkTimeout } from '@/platform/network'
import { stored } from '@/platform/storage'
import { wait } from '@/platform/wait'
import { currentLogin, loginTime } from '@/services/session'
import { findMember, isMemberKnown, isOwn } from './memberRecord'

/** What somebody has sent from this phone, until he knows what became of it. */
const noDoubt = {
  /** What it is one of. A member has one of each at most. */
  kind: '',
  login: 0,
  /** When it was sent, and when its answer got lost, in milliseconds. */
  sent: 0,
  lost: 0,
  /** What the question for it needs. */
  about: anything,
}
type Doubt = typeof noDoubt
const saved = stored('doubts', [noDoubt])

/** A member who hasn't asked for it in this time knows by then. */
const longest = 2 * 24 * 3600 * 1000

const changes = ref(0)

/** Reactive for changes in this tab. */
function read() {
  void changes.value
  return (saved.get() ?? []).filter(({ sent }) => Math.abs(Date.now() - sent) < longest)
}

function write(doubts: Doubt[]) {
  saved.set(doubts)
  changes.value++
}

const isSame = (one: Doubt, other: Doubt) => one.kind === other.kind && one.sent === other.sent

/** Milliseconds since the answer got lost. Unless that is known, another tab may still wait for it. */
const lostSince = ({ sent, lost }: Doubt) => Date.now() - (lost || sent + networkTimeout)

/** Milliseconds for which a busy shop may go on with what it was asked. */
const making = 20_000

/** Milliseconds after which the user may decide about what the shop doesn't tell. */
const patience = 3 * 60_000

export interface Question<About, Result> {
  kind: string
  about: About
  /** What came of it; false when there is nothing of it yet, and absent when the shop doesn't tell. */
  ask: (about: About) => Promise<Result | false | undefined>
}

export const isAnswered = ({ answered }: { answered: boolean }) => answered

/** In place of an answer when nothing was sent. As after a lost one, the user has to find out first. */
const unsent = {
  code: -1,
  message: '上一次提交还在确认中，请稍后再试',
  lost: true,
  answered: false,
  data: undefined,
  timestamp: 0,
}

/**
 * For orders, payouts and whatever else costs money when it is made twice. What got no answer is in doubt until the shop has
 * told what became of it, also after a reload and in the member's next login:
 *
 *     const result = await order.settle()
 *     if (result === false) reply = await order.send({ id }, () => request(…), isAnswered)
 */
export function doubtAbout<About extends object, Result>({
  kind,
  about: example,
  ask,
}: Question<About, Result>) {
  const find = () => read().find((doubt) => doubt.kind === kind && isOwn(doubt.login))
  /** Whether the user may have one. After a login only the shop knows what is his. */
  const isPossible = () =>
    find() !== undefined || (!isMemberKnown() && read().some((doubt) => doubt.kind === kind))
  const forget = () => write(read().filter((doubt) => doubt.kind !== kind || !isOwn(doubt.login)))

  /** Puts it in the place of the last one. */
  function keep(about: About) {
    const doubt = { kind, about, login: loginTime(), sent: Date.now(), lost: 0 }
    forget()
    write([...read(), doubt])
    // His next login has to know whose it is.
    void findMember()
    return doubt
  }

  /**
   * Sends it, unless there is another one, which `settle` or `forget` ends. `isTold`: the user knows by the answer what became
   * of it.
   */
  async function send<Answer>(
    about: About,
    request: () => Promise<Answer>,
    isTold: (answer: Answer) => boolean,
  ) {
    // Another tab may have sent it since `settle`.
    if (find()) return unsent
    const doubt = keep(about)
    const lose = () =>
      write(read().map((each) => (isSame(each, doubt) ? { ...each, lost: Date.now() } : each)))
    // Nobody gets the answer when the page is left.
    window.addEventListener('pagehide', lose)
    const answer = await request()
    window.removeEventListener('pagehide', lose)
    if (isTold(answer)) write(read().filter((each) => !isSame(each, doubt)))
    else lose()
    return answer
  }

  /**
   * Asks what became of the last one until the shop has told, as long as `isWanted`. Resolves with false when there is none,
   * so that another may be sent. Absent when nobody can tell yet. Something that is there stays until `forget`: the user has
   * to hear of it.
   */
  async function settle(isWanted: () => boolean): Promise<Result | false | undefined> {
    if (!isPossible()) return false
    const login = currentLogin()
    const isKnown = find() !== undefined || (await findMember())
    let doubt = find()
    if (!isKnown || login !== currentLogin()) return undefined
    while (doubt) {
      const isOver = lostSince(doubt) > making
      const result = await ask(readAs(doubt.about, example))
      if (login !== currentLogin()) return undefined
      if (result) return result
      if (result === false && isOver) {
        forget()
        return false
      }
      if (!isWanted()) return undefined
      await wait(1000)
      if (login !== currentLogin()) return undefined
      // Another tab has got the answer: from now on the shop tells what holds.
      doubt = find() ?? { ...doubt, lost: 1 }
    }
    return false
  }

  return {
    /** What is in doubt, as far as the member is known. */
    get: () => {
      const doubt = find()
      return doubt && readAs(doubt.about, example)
    },
    /** The shop hasn't told for minutes. */
    isOld: () => {
      const doubt = find()
      return doubt !== undefined && lostSince(doubt) > patience
    },
    isPossible,
    forget,
    keep,
    send,
    settle,
  }
}
