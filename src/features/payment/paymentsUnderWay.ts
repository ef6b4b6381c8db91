import { onScopeDispose, shallowReactive, watch } from 'vue'
import { leftOpen } from '@/features/member/leftOpen'
import { onForeground } from '@/platform/foreground'
import { isTemporary, refusesNumber, saysPaid, type PaymentOutcome } from '@/platform/payment'
import { isHalfDayOld } from '@/platform/storage'
import { noteChange } from '@/services/changes'
import { inquire } from '@/services/request'
import { currentCustomer } from '@/services/session'
import { isPaid, payInfo, payStatus, type PayInfo } from './contract'

/**
 * The payments that were begun on this phone. Each stays here until the shop says how it ended, at most for a month.
 *
 *     function        what has happened                               the payment is then
 *     keepNumber      the shop has given a trade number               idle, if it is new
 *     handOver        a provider gets the payment                     in doubt
 *     recordOutcome   the provider calls it paid                      being confirmed
 *                     the provider calls it cancelled or failed       idle, or in doubt if another try still is
 *                     the provider says nothing certain               in doubt
 *     endPayment      the shop calls it paid                          ended
 *                     in doubt, and the shop no longer shows it       ended
 *
 * Idle: as far as the provider has said, no money was taken. So the order can be paid or closed.
 *
 * In doubt: the money may have been taken. Only the user can decide whether to pay again, or to close the order.
 *
 * Being confirmed: the money has been taken, but the shop hears of it some seconds or minutes later. Until then it calls the
 * order unpaid. The order must be neither paid again nor closed.
 *
 * Screens such as a list of orders may still show an older answer of the shop. So they ask `isAlreadyPaid`, and load again by
 * `onPaymentEnd`. Right after a new answer, `isBeingConfirmed` is enough.
 */
const payments = leftOpen('payments', {
  out_trade_no: '',
  /** What is paid for: an `orderName`, a trade number, or a name like "membercard" if there is no number before the purchase. */
  subjects: [''],
  /** The pay type of each try that is in doubt or being confirmed. */
  handedTo: [''],
  /** The provider has said that it is paid. */
  isConfirmed: false,
  /** The trade number can't be used again: it was refused, a new one has replaced it, or one of the orders is paid. */
  isRefused: false,
  /** After a cancelled or failed try, the trade number is used again until this time, in milliseconds. */
  repeatUntil: 0,
  /** The sum with which the trade number was first used. Providers refuse it with any other. */
  money: '',
})
export type Payment = ReturnType<typeof payments.own>[number]

/** The user's own payments, the newest last. */
export const ownPayments = payments.own

/** Asks the shop who has logged in, so that `ownPayments` is complete. Resolves with false if it doesn't answer. */
export const findPayments = payments.find

export const paymentOf = (tradeNo: string) =>
  ownPayments().find(({ out_trade_no }) => out_trade_no === tradeNo)

/**
 * Names an order as a subject of payments. Its trade number isn't enough: each payment may change it, several orders can share
 * it, and some lists leave it out.
 */
export const orderName = ({ order_id, out_trade_no }: Pick<PayInfo, 'order_id' | 'out_trade_no'>) =>
  `order-${order_id} ${out_trade_no}`

export const isOrder = (subject: string) => subject.startsWith('order-')

export const orderIdsOf = (subjects: readonly string[]) =>
  subjects.flatMap((subject) => /^order-(\d+)/.exec(subject)?.[1] ?? [])

export const partsOf = (subject: string) => subject.split(' ').filter(Boolean)

/** Whether a payment is for this subject. An order is recognised by its id, or because it has the payment's trade number. */
export const pays = ({ out_trade_no, subjects }: Payment, subject: string) =>
  partsOf(subject).some((part) => part === out_trade_no || subjects.some((paid) => partsOf(paid)[0] === part))

/** What a payment is for; empty if this phone doesn't know the payment. */
export const subjectsOf = (tradeNo: string) => paymentOf(tradeNo)?.subjects ?? []

/**
 * What mustn't be paid twice: the payment's orders, by name, as each can have several payments. Anything else can be bought
 * again, so only this trade number.
 */
export function duesOf(tradeNo: string) {
  const orders = subjectsOf(tradeNo).filter(isOrder)
  return orders.length ? orders : [tradeNo]
}

/** The trade number of a payment for one of these subjects that is being confirmed. */
export const numberBeingConfirmed = (subjects: readonly string[]) =>
  ownPayments().find((payment) => payment.isConfirmed && subjects.some((subject) => pays(payment, subject)))
    ?.out_trade_no

export const isBeingConfirmed = (subject: string) => numberBeingConfirmed([subject]) !== undefined

/** A try to pay. */
export interface Try {
  tradeNo: string
  /** The pay type. */
  type: string
}

/**
 * The payments in doubt for these subjects. `next` is the try that the user is about to make: earlier tries with the same number
 * and pay type then don't count, because the provider takes the money only once for a number.
 */
export const doubtfulPayments = (subjects: readonly string[], next?: Try) =>
  ownPayments().filter(
    (payment) =>
      !payment.isConfirmed &&
      // After half a day, a new payment for anything but an order is meant as a second purchase.
      !(next && isHalfDayOld(payment) && !payment.subjects.some(isOrder)) &&
      payment.handedTo.some((type) => payment.out_trade_no !== next?.tradeNo || type !== next.type) &&
      subjects.some((subject) => pays(payment, subject)),
  )

export const isInDoubt = (subjects: readonly string[], next?: Try) =>
  doubtfulPayments(subjects, next).length > 0

/** How payments have ended since the app was opened, by trade number and by subject: true for paid, false for closed. */
const outcomes = shallowReactive(new Map<string, boolean>())

export const wasPaid = (subject: string) => partsOf(subject).some((part) => outcomes.get(part) === true)

/** Whether something is paid, even if the screen still shows an older answer of the shop. */
export const isAlreadyPaid = (subject: string) => isBeingConfirmed(subject) || wasPaid(subject)

/** Calls `changed` whenever a payment has ended. */
export const onPaymentEnd = (changed: () => unknown) => watch(() => [...outcomes.values()], changed)

/** The state from the table above. `undefined` if this phone doesn't know the payment: a link may lead to somebody else's. */
export function stateOf(tradeNo: string) {
  const payment = paymentOf(tradeNo)
  if (!payment) return outcomes.has(tradeNo) ? 'ended' : undefined
  if (payment.isConfirmed) return 'being confirmed'
  return isInDoubt([tradeNo]) ? 'in doubt' : 'idle'
}

type Known = Omit<Payment, 'out_trade_no' | 'time' | 'login'>
const nothingKnown: Known = {
  subjects: [],
  handedTo: [],
  isConfirmed: false,
  isRefused: false,
  repeatUntil: 0,
  money: '',
}

const put = (payment: Omit<Payment, 'time' | 'login'>) =>
  payments.put(payment, (other) => other.out_trade_no === payment.out_trade_no)

/** Also changes payments of other members. */
const change = (isMeant: (payment: Payment) => boolean, how: (payment: Payment) => Partial<Payment>) =>
  payments.change((all) => all.map((each) => (isMeant(each) ? { ...each, ...how(each) } : each)))

const isNumbered = (tradeNo: string) => (payment: Payment) => payment.out_trade_no === tradeNo

/** Remembers a trade number before a provider gets the payment. Otherwise the app often couldn't find the number again. */
export function keepNumber(tradeNo: string, subjects?: readonly string[]) {
  const known = paymentOf(tradeNo) ?? nothingKnown
  // Payments for orders keep their first subjects: later tries find the trade number by those.
  const names = known.subjects.some(isOrder) ? known.subjects : (subjects ?? known.subjects)
  put({ ...known, out_trade_no: tradeNo, subjects: [...names] })
}

export function handOver(tradeNo: string, subjects: readonly string[] = [], type = '', money = '') {
  const known = paymentOf(tradeNo) ?? { ...nothingKnown, subjects: [...subjects] }
  put({
    ...known,
    out_trade_no: tradeNo,
    handedTo: [...known.handedTo, type],
    isRefused: false,
    money: known.money || money,
  })
}

const tenMinutes = 600_000

/** Records what a provider says about a payment, even if somebody else has logged in since. */
export function recordOutcome(tradeNo: string, outcome: PaymentOutcome, type = '') {
  const { state } = outcome
  const reason = 'reason' in outcome ? outcome.reason : ''
  // A second unclear try with the same pay type may mean that the provider refuses the number, so the next try gets a new one. A
  // provider that is busy, or calls the number paid, isn't refusing it, so that try doesn't count.
  const hasOtherReason = isTemporary(reason) || saysPaid(reason)
  change(isNumbered(tradeNo), ({ handedTo, isConfirmed, isRefused, repeatUntil }) => {
    const last = handedTo.lastIndexOf(type)
    const isRepeated = handedTo.indexOf(type) < last
    // While another try is in doubt, a failure is unclear, too: the provider may be refusing to take the number again.
    const hasFailed = state === 'failed' && (hasOtherReason || handedTo.length === 1)
    const isOver = state === 'cancelled' || hasFailed || (hasOtherReason && isRepeated)
    return {
      handedTo: isOver ? handedTo.filter((_, index) => index !== last) : handedTo,
      isConfirmed: isConfirmed || state === 'paid',
      isRefused: isRefused || refusesNumber(reason),
      // After a cancelled try, or if the very first try fails, the number is used again for ten minutes: the money may have been
      // taken all the same, and the shop hears of that within minutes. A later failure may mean that the provider refuses the
      // number, so the next try gets a new one.
      repeatUntil: hasOtherReason
        ? repeatUntil
        : Date.now() + (state === 'cancelled' || !repeatUntil ? tenMinutes : 0),
    }
  })
  askSoon()
}

export const retireNumber = (tradeNo: string) => change(isNumbered(tradeNo), () => ({ isRefused: true }))

/** Records how a payment ended, once the shop has said so. Other payments for the same subjects may end with it. */
export function endPayment(tradeNo: string, isPaid: boolean) {
  const subjects = subjectsOf(tradeNo)
  payments.change((all) => all.filter(({ out_trade_no }) => out_trade_no !== tradeNo))
  noteChange()
  outcomes.set(tradeNo, isPaid)
  if (!isPaid) return
  for (const [name] of subjects.map(partsOf)) if (name) outcomes.set(name, true)
  const isForSame = (other: Payment) => subjects.some((subject) => pays(other, subject))
  if (subjects.some(isOrder)) {
    // An order is paid only once, so its other payments can't be tried again. They end once all their orders are paid.
    change(isForSame, () => ({ isRefused: true }))
    for (const other of ownPayments().filter(isForSame))
      if (other.subjects.every(wasPaid)) endPayment(other.out_trade_no, true)
  } else {
    // Anything else can be bought again, so its other payments stay, unless their number can't be used again: the paid one
    // replaced them.
    for (const other of ownPayments().filter(isForSame))
      if (other.isRefused && !other.isConfirmed) endPayment(other.out_trade_no, false)
  }
}

/** Seconds until the shop is asked again; the last one repeats. */
const pauses = [1, 1, 1, 1, 1, 2, 3, 5, 10, 30, 60]
let asked = 0
let timer: ReturnType<typeof setTimeout> | undefined

/** How many times in a row the shop has refused to give a payment's status, by trade number. */
const refusals = new Map<string, number>()

async function ask(tradeNo: string) {
  const status = await inquire(payStatus, { out_trade_no: tradeNo })
  if (!status.answered) return
  const count = status.code === 0 ? 0 : (refusals.get(tradeNo) ?? 0) + 1
  refusals.set(tradeNo, count)
  const { answered, data } = count ? await inquire(payInfo, { out_trade_no: tradeNo }) : status
  if (data && isPaid(data)) endPayment(tradeNo, true)
  // After ten refusals, a payment that the shop no longer shows counts as closed. One that is being confirmed doesn't: the
  // provider has taken the money.
  else if (count >= 10 && answered && !data && stateOf(tradeNo) === 'in doubt') endPayment(tradeNo, false)
}

/** The trade numbers whose result screens are open. */
const watched = new Set<string>()

/** Keeps asking the shop while the result is open: what has failed here may still get paid, even in a different browser. */
export function watchPayment(tradeNo: string) {
  watched.add(tradeNo)
  askSoon()
  onScopeDispose(() => watched.delete(tradeNo))
}

function askLater() {
  clearTimeout(timer)
  const handed = ownPayments().filter(({ handedTo }) => handedTo.length)
  const unpaid = [...watched].filter((tradeNo) => !wasPaid(tradeNo))
  const open = [...new Set([...handed.map(({ out_trade_no }) => out_trade_no), ...unpaid])]
  if (!open.length || document.hidden) return
  timer = setTimeout(() => void Promise.all(open.map(ask)).then(askLater), 1000 * (pauses[asked++] ?? 60))
}

function askSoon() {
  asked = 0
  void findPayments().then(askLater)
}

onForeground(askSoon)
watch(currentCustomer, askSoon)
askSoon()
