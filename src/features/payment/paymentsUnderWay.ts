import { onScopeDispose, shallowReactive, watch } from 'vue'
import { leftOpen } from '@/features/member/leftOpen'
import { onForeground } from '@/platform/foreground'
import { isTemporary, refusesNumber, saysPaid, type PaymentOutcome } from '@/platform/payment'
import { noteChange } from '@/services/changes'
import { inquire } from '@/services/request'
import { currentCustomer } from '@/services/session'
import { isPaid, payInfo, payStatus, type PayInfo } from './contract'

/**
 * The payments that were begun on this phone, until the shop says how they ended, or a month has passed. Their life:
 *
 *     function        what has happened                        state        the order
 *     keepNumber      the shop has given a trade number        idle         can be paid and closed
 *     handOver        a provider gets the payment              in doubt     may have been paid: the user decides whether to pay
 *                                                                           again or to close it
 *     recordOutcome   the provider calls it paid               confirmed    must be neither paid again nor closed
 *                     ... or cancelled, or failed              idle         can be paid and closed, unless an earlier try is
 *                                                                           still in doubt
 *                     ... or says nothing certain              in doubt     may have been paid
 *     endPayment      the shop calls it paid, or refuses       ended        is what the shop says
 *                     ten times to speak of it
 *
 * A provider reports a payment to the phone first, and to the shop some seconds or minutes later. In between, the payment is
 * being confirmed, and the shop still calls the order unpaid.
 *
 * Screens that show an earlier answer of the shop, such as a list of orders, ask `isAlreadyPaid`, and load again by
 * `onPaymentEnd`. Right after a new answer, `isBeingConfirmed` is enough.
 */
const payments = leftOpen('payments', {
  out_trade_no: '',
  /** What it pays for: `orderName`s, trade numbers, or names like "membercard" for what has no number before it is bought. */
  subjects: [''],
  /** The pay types of all tries that may have taken the money: no provider has reported them as cancelled or failed. */
  handedTo: [''],
  /** The provider has said that it is paid. */
  isConfirmed: false,
  /** The trade number can't be used again: it was refused, a new one has replaced it, or one of the orders is paid. */
  isRefused: false,
  /** How many tries suggest that a provider refuses the trade number, see `vainTriesAfter`. */
  vainTries: 0,
})
export type Payment = ReturnType<typeof payments.own>[number]

/** The user's own payments, the newest last. */
export const ownPayments = payments.own

/** Finds out which payments are the user's. After a login, only the shop knows who the user is. False if it doesn't answer. */
export const findPayments = payments.find

const put = (payment: Omit<Payment, 'time' | 'login'>) =>
  payments.put(payment, (other) => other.out_trade_no === payment.out_trade_no)

/**
 * Names an order as a subject of payments, by its id and its trade number. That number is the one of the order's last payment:
 * several orders can share it, and some lists leave it out. So `pays` recognises an order by its id, or by the payment's own
 * number.
 */
export const orderName = ({ order_id, out_trade_no }: Pick<PayInfo, 'order_id' | 'out_trade_no'>) =>
  `order-${order_id} ${out_trade_no}`

export const isOrder = (subject: string) => subject.startsWith('order-')

/** What a subject is recognised by: the id and the trade number of an order, or the one name of anything else. */
export const partsOf = (subject: string) => subject.split(' ').filter(Boolean)

export const pays = ({ out_trade_no, subjects }: Payment, subject: string) =>
  partsOf(subject).some((part) => part === out_trade_no || subjects.some((paid) => partsOf(paid)[0] === part))

/** The trade number of a payment for one of these subjects that the provider has confirmed, but the shop hasn't yet. */
export const beingConfirmed = (subjects: readonly string[]) =>
  payments.own().find((payment) => payment.isConfirmed && subjects.some((subject) => pays(payment, subject)))
    ?.out_trade_no

/** Whether something was paid, but the shop hasn't heard of it yet. Until then it must be neither paid again nor closed. */
export const isBeingConfirmed = (subject: string) => beingConfirmed([subject]) !== undefined

/** A try to pay: the trade number and the pay type. */
export interface Try {
  tradeNo: string
  type: string
}

/**
 * The payments by which a provider may have taken money for one of these subjects. That isn't certain: the user may also have
 * given them up, so only the user can decide whether to pay again.
 *
 * `again` is the payment that the user tries now. The same provider is no risk, because it takes money only once for a trade
 * number. A second provider might take the money once more.
 */
export const doubtfulPayments = (subjects: readonly string[], again?: Try) =>
  payments
    .own()
    .filter(
      (payment) =>
        !payment.isConfirmed &&
        payment.handedTo.some((type) => payment.out_trade_no !== again?.tradeNo || type !== again.type) &&
        subjects.some((subject) => pays(payment, subject)),
    )

export const isInDoubt = (subjects: readonly string[], again?: Try) =>
  doubtfulPayments(subjects, again).length > 0

/** How payments have ended since the app was opened, by trade number and by subject: true for paid, false for closed. */
const outcomes = shallowReactive(new Map<string, boolean>())

export const wasPaid = (subject: string) => partsOf(subject).some((part) => outcomes.get(part) === true)

/** Whether something is paid, even if an earlier answer of the shop says otherwise. */
export const isAlreadyPaid = (subject: string) => isBeingConfirmed(subject) || wasPaid(subject)

/** Calls `changed` whenever the shop has confirmed or closed a payment. */
export const onPaymentEnd = (changed: () => unknown) => watch(() => [...outcomes.values()], changed)

export const paymentOf = (tradeNo: string) =>
  payments.own().find(({ out_trade_no }) => out_trade_no === tradeNo)

/**
 * The state of a payment, as in the table above. There is none for a payment that isn't known here: a link may lead to somebody
 * else's.
 */
export function stateOf(tradeNo: string) {
  const payment = paymentOf(tradeNo)
  if (!payment) return outcomes.has(tradeNo) ? 'ended' : undefined
  if (payment.isConfirmed) return 'confirmed'
  return isInDoubt([tradeNo]) ? 'in doubt' : 'idle'
}

/** What a payment is for; empty if that isn't known here. */
export const subjectsOf = (tradeNo: string) => paymentOf(tradeNo)?.subjects ?? []

/** What must be paid only once: the payment's orders, which can have other payments, too. Without orders, the payment itself. */
export function duesOf(tradeNo: string) {
  const orders = subjectsOf(tradeNo).filter(isOrder)
  return orders.length ? orders : [tradeNo]
}

/** Also changes payments of other members. */
const change = (isMeant: (payment: Payment) => boolean, how: (payment: Payment) => Partial<Payment>) =>
  payments.change((all) => all.map((each) => (isMeant(each) ? { ...each, ...how(each) } : each)))

const isNumbered = (tradeNo: string) => (payment: Payment) => payment.out_trade_no === tradeNo

/** Marks a payment whose trade number can't be used again. */
export const refuseNumber = (tradeNo: string) => change(isNumbered(tradeNo), () => ({ isRefused: true }))

/** Counts a try that has failed before the user could pay. */
export const countVainTry = (tradeNo: string) =>
  change(isNumbered(tradeNo), ({ vainTries }) => ({ vainTries: vainTries + 1 }))

/** Records how a payment ended, once the shop has said so. */
export function endPayment(tradeNo: string, isPaid: boolean) {
  const subjects = subjectsOf(tradeNo)
  payments.change((all) => all.filter(({ out_trade_no }) => out_trade_no !== tradeNo))
  noteChange()
  outcomes.set(tradeNo, isPaid)
  if (!isPaid) return
  for (const [name] of subjects.map(partsOf)) if (name) outcomes.set(name, true)
  const isSame = (other: Payment) => subjects.some((subject) => pays(other, subject))
  if (subjects.some(isOrder)) {
    // An order is paid only once, so its other payments can't be tried again. They end once all their orders are paid.
    change(isSame, () => ({ isRefused: true }))
    for (const other of payments.own().filter(isSame))
      if (other.subjects.every(wasPaid)) endPayment(other.out_trade_no, true)
  } else {
    // Anything else can be bought again, so its other payments stay. Only those with a refused number are replaced by this one.
    for (const other of payments.own().filter(isSame))
      if (other.isRefused && !other.isConfirmed) endPayment(other.out_trade_no, false)
  }
}

type Known = Omit<Payment, 'out_trade_no' | 'time' | 'login'>
const nothingKnown: Known = {
  subjects: [],
  handedTo: [],
  isConfirmed: false,
  isRefused: false,
  vainTries: 0,
}

/** Remembers a trade number, even if no provider gets the payment. Often nothing else leads back to it. */
export function keepNumber(tradeNo: string, subjects?: readonly string[]) {
  const known = paymentOf(tradeNo) ?? nothingKnown
  // Orders keep the names that they had when the payment began, see `isFor` in `tradeNumber.ts`.
  const names = known.subjects.some(isOrder) ? known.subjects : (subjects ?? known.subjects)
  put({ ...known, out_trade_no: tradeNo, subjects: [...names] })
}

/** Records that a payment is handed to a provider. */
export function handOver(tradeNo: string, subjects: readonly string[] = [], type = '') {
  const known = paymentOf(tradeNo) ?? { ...nothingKnown, subjects: [...subjects] }
  put({ ...known, out_trade_no: tradeNo, handedTo: [...known.handedTo, type], isRefused: false })
}

/**
 * Counts the tries that suggest a refused trade number. A cancelled try is always the first: the provider still took the number,
 * but may refuse it from now on. Temporary faults don't count. If the provider calls the number paid, none has been refused.
 */
function vainTriesAfter(outcome: PaymentOutcome, before: number) {
  if (outcome.state === 'cancelled') return 1
  if (!('reason' in outcome) || isTemporary(outcome.reason)) return before
  return saysPaid(outcome.reason) ? 0 : before + 1
}

/** Records what a provider says about a payment, even if somebody else has logged in since. */
export function recordOutcome(tradeNo: string, outcome: PaymentOutcome, type = '') {
  const { state } = outcome
  const reason = 'reason' in outcome ? outcome.reason : ''
  const isPaidBefore = saysPaid(reason)
  change(isNumbered(tradeNo), ({ handedTo, isConfirmed, isRefused, vainTries }) => {
    const last = handedTo.lastIndexOf(type)
    // A cancelled or failed try is over, but an earlier one may still take the money. If the number was paid before this try, an
    // earlier one has taken it.
    const isOver =
      state === 'cancelled' || state === 'failed' || (isPaidBefore && handedTo.indexOf(type) < last)
    return {
      handedTo: isOver ? handedTo.filter((_, index) => index !== last) : handedTo,
      isConfirmed: isConfirmed || state === 'paid',
      isRefused: isRefused || refusesNumber(reason),
      vainTries: vainTriesAfter(outcome, vainTries),
    }
  })
  askSoon()
}

/** Seconds until the shop is asked again; the last one repeats. */
const pauses = [1, 1, 1, 1, 1, 2, 3, 5, 10, 30, 60]
let asked = 0
let timer: ReturnType<typeof setTimeout> | undefined

/** How many times in a row the shop has refused to speak of a payment. After ten, the payment counts as closed. */
const refusals = new Map<string, number>()

async function ask(tradeNo: string) {
  const status = await inquire(payStatus, { out_trade_no: tradeNo })
  if (!status.answered) return
  const count = status.code === 0 ? 0 : (refusals.get(tradeNo) ?? 0) + 1
  refusals.set(tradeNo, count)
  const { answered, data } = count ? await inquire(payInfo, { out_trade_no: tradeNo }) : status
  if (data && isPaid(data)) endPayment(tradeNo, true)
  // A payment that its provider has confirmed stays open until the shop calls it paid: the money is gone.
  else if (count >= 10 && answered && stateOf(tradeNo) === 'in doubt') endPayment(tradeNo, false)
}

/** The trade numbers whose result screens are open. */
const watched = new Set<string>()

/** Keeps asking the shop while the result is open: what failed here may still get paid, even in a different browser. */
export function watchPayment(tradeNo: string) {
  watched.add(tradeNo)
  askSoon()
  onScopeDispose(() => watched.delete(tradeNo))
}

function askLater() {
  clearTimeout(timer)
  const handed = payments.own().filter(({ handedTo }) => handedTo.length)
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
