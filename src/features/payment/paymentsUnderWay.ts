import { onScopeDispose, shallowReactive, watch } from 'vue'
import { leftOpen } from '@/features/member/leftOpen'
import { showToast } from '@/platform/dialogs'
import { onForeground } from '@/platform/foreground'
import { refusesNumber, type PaymentOutcome } from '@/platform/payment'
import { noteChange } from '@/services/changes'
import { toCents } from '@/services/money'
import { inquire, toastIfFailed } from '@/services/request'
import { currentCustomer } from '@/services/session'
import { isPaid, payInfo, payStatus, type PayInfo } from './contract'

/**
 * The payments that were begun on this phone, until the shop says how they ended, or a month has passed.
 *
 * A provider reports a payment to the phone first, and to the shop some seconds or minutes later. In between, the order still
 * looks unpaid, but it must be neither paid again nor closed, even after a reload of the app.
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
  /** The provider no longer takes the trade number, or one of the orders was paid by a different payment. */
  isRefused: false,
})
type Payment = ReturnType<typeof payments.own>[number]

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

const isOrder = (subject: string) => subject.startsWith('order-')

/** What a subject is recognised by: the id and the trade number of an order, or the one name of anything else. */
const partsOf = (subject: string) => subject.split(' ').filter(Boolean)

const pays = ({ out_trade_no, subjects }: Payment, subject: string) =>
  partsOf(subject).some((part) => part === out_trade_no || subjects.some((paid) => partsOf(paid)[0] === part))

/** The trade number of a payment for one of these subjects that the provider has confirmed, but the shop hasn't yet. */
export const beingConfirmed = (subjects: readonly string[]) =>
  payments.own().find((payment) => payment.isConfirmed && subjects.some((subject) => pays(payment, subject)))
    ?.out_trade_no

/** Whether something was paid, but the shop hasn't heard of it yet. Until then it must be neither paid again nor closed. */
export const isBeingConfirmed = (subject: string) => beingConfirmed([subject]) !== undefined

/**
 * Whether a provider may have taken money for one of these subjects. That isn't certain: the user may also have given the payment
 * up, so only the user can decide whether to pay again.
 *
 * `again` is the payment that the user tries now. The same provider is no risk, as it never takes a trade number twice. A second
 * provider might take the money once more.
 */
export const mayBePaid = (subjects: readonly string[], again?: { tradeNo: string; type: string }) =>
  payments
    .own()
    .some(
      (payment) =>
        !payment.isConfirmed &&
        payment.handedTo.some((type) => payment.out_trade_no !== again?.tradeNo || type !== again.type) &&
        subjects.some((subject) => pays(payment, subject)),
    )

/** How payments have ended since the app was opened, by trade number and by subject: true for paid, false for closed. */
const outcomes = shallowReactive(new Map<string, boolean>())

export const wasPaid = (subject: string) => partsOf(subject).some((part) => outcomes.get(part) === true)

/** Whether something is paid, even if an earlier answer of the shop says otherwise. */
export const isAlreadyPaid = (subject: string) => isBeingConfirmed(subject) || wasPaid(subject)

/** Calls `changed` whenever the shop has confirmed or closed a payment. */
export const onPaymentEnd = (changed: () => unknown) => watch(() => [...outcomes.values()], changed)

const paymentOf = (tradeNo: string) => payments.own().find(({ out_trade_no }) => out_trade_no === tradeNo)

/** Whether a provider may have the payment, or the shop has said how it ended. */
export const wasHandedOver = (tradeNo: string) =>
  outcomes.has(tradeNo) || Boolean(paymentOf(tradeNo)?.handedTo.length)

/** Whether the payment was begun here, or its order was made here. A link may lead to somebody else's payment. */
export const isKnownHere = (tradeNo: string) => paymentOf(tradeNo) !== undefined

/** Whether the payment is known here, and no provider has it: it was cancelled or refused, or has failed. */
export const hasFailed = (tradeNo: string) =>
  paymentOf(tradeNo)?.handedTo.length === 0 && !mayBePaid([tradeNo])

/** What a payment is for; empty if that isn't known here. */
export const subjectsOf = (tradeNo: string) => paymentOf(tradeNo)?.subjects ?? []

/** What must be paid only once: the payment's orders, which can have other payments, too. Without orders, the payment itself. */
export function duesOf(tradeNo: string) {
  const orders = subjectsOf(tradeNo).filter(isOrder)
  return orders.length ? orders : [tradeNo]
}

/** Whether one of the orders has a newer payment here. Money for the old one might then reach none of its orders. */
const isOutdated = ({ time, subjects }: Payment) =>
  payments
    .own()
    .some(
      (other) => other.time > time && subjects.some((subject) => isOrder(subject) && pays(other, subject)),
    )

/** Whether the payment is known here, and can be tried again under its trade number. */
export function canPayAgain(tradeNo: string) {
  const payment = paymentOf(tradeNo)
  return payment?.isRefused === false && !isOutdated(payment) && !beingConfirmed(duesOf(tradeNo))
}

/** Marks payments whose trade number can't be used again. */
const refuse = (isMeant: (payment: Payment) => boolean) =>
  payments.change((all) => all.map((each) => (isMeant(each) ? { ...each, isRefused: true } : each)))

export const refuseNumber = (tradeNo: string) => refuse(({ out_trade_no }) => out_trade_no === tradeNo)

/** Records how a payment ended, once the shop has said so. */
export function endPayment(tradeNo: string, isPaid: boolean) {
  const subjects = subjectsOf(tradeNo)
  payments.change((all) => all.filter(({ out_trade_no }) => out_trade_no !== tradeNo))
  noteChange()
  outcomes.set(tradeNo, isPaid)
  if (!isPaid) return
  for (const [name] of subjects.map(partsOf)) if (name) outcomes.set(name, true)
  const isSame = (other: Payment) => subjects.some((subject) => pays(other, subject))
  const areOrders = subjects.some(isOrder)
  // An order is paid only once, so its other payments can't be tried again.
  if (areOrders) refuse(isSame)
  // Payments for orders end once all their orders are paid. For anything else, this one replaces those that a provider refused.
  for (const other of payments.own().filter((one) => one.isRefused && isSame(one))) {
    if (!areOrders || other.subjects.every(wasPaid)) endPayment(other.out_trade_no, areOrders)
  }
}

/** No provider has said anything about the payment yet. */
const noOutcome = { isConfirmed: false, isRefused: false }

/** Remembers a trade number, even if no provider gets the payment. Often nothing else leads back to it. */
export function keepNumber(tradeNo: string, subjects?: readonly string[]) {
  const known = paymentOf(tradeNo) ?? { subjects: [], handedTo: [], ...noOutcome }
  // Orders keep the names that they had when the payment began, see `isFor`.
  const names = known.subjects.some(isOrder) ? known.subjects : (subjects ?? known.subjects)
  put({ ...known, out_trade_no: tradeNo, subjects: [...names] })
}

/** Records that a payment is handed to a provider. */
export function handOver(tradeNo: string, subjects: readonly string[] = [], type = '') {
  const known = paymentOf(tradeNo)
  const handedTo = [...(known?.handedTo ?? []), type]
  put({ out_trade_no: tradeNo, subjects: known?.subjects ?? [...subjects], handedTo, ...noOutcome })
}

/** Records what a provider says about a payment, even if somebody else has logged in since. */
export function recordOutcome(tradeNo: string, outcome: PaymentOutcome, type = '') {
  const { state } = outcome
  const isRefused = 'reason' in outcome && refusesNumber(outcome.reason)
  const isOver = state === 'cancelled' || state === 'failed'
  const changesTo = (payment: Payment) => ({
    isRefused: payment.isRefused || isRefused,
    // Only the last try is over. An earlier one may still take the money.
    handedTo: payment.handedTo.filter((_, index, all) => !isOver || index !== all.lastIndexOf(type)),
    isConfirmed: payment.isConfirmed || state === 'paid',
  })
  payments.change((all) =>
    all.map((payment) =>
      payment.out_trade_no === tradeNo ? { ...payment, ...changesTo(payment) } : payment,
    ),
  )
  askSoon()
}

/**
 * Whether a payment is for exactly these subjects. The shop may have written the payment's number onto the orders since. While a
 * provider may have the payment, the orders are recognised by that number, too.
 *
 * Some providers refuse a repeated number. So after a cancelled payment, or once a provider has had the number twice without a
 * clear answer, only the names from the beginning of the payment are recognised.
 */
function isFor({ out_trade_no, subjects, handedTo }: Payment, wanted: readonly string[]) {
  const renamed = (number: string) => subjects.map((subject) => `${partsOf(subject)[0]} ${number}`)
  const canRepeat = handedTo.length > 0 && new Set(handedTo).size === handedTo.length
  const names = canRepeat ? [subjects, renamed(out_trade_no), renamed('')] : [subjects]
  return names.some((each) => each.join() === wanted.join())
}

/** The last trade number that was kept for exactly these subjects, if it can be used again. */
export const keptNumber = (subjects: readonly string[]) =>
  payments
    .own()
    .filter((payment) => subjects.length && isFor(payment, subjects) && !isOutdated(payment))
    .pop()?.out_trade_no

/**
 * The trade number for something that only gets one when it is paid. A new try uses the last number again, because no provider
 * takes the same one twice. If that number is paid by now, the user sees the result.
 *
 * `create` makes a new number when there is none, when the shop has closed the last one, when a provider has refused it, or when
 * it is for a sum other than `money`. For what can't be ordered again, `money` is absent: the last number then stays as long as
 * the shop knows it.
 *
 * An order may also have been paid under a number that isn't known here. So `isDue` asks whether the last number can still be
 * used. If it can't, `create` makes a new one. `isDue` resolves with `undefined` if the shop doesn't answer.
 *
 * Resolves with nothing or an empty text if there is no number. The user has then read why.
 */
export async function tradeNumberFor(
  subjects: readonly string[],
  money: string | number | undefined,
  create: () => Promise<string | undefined>,
  {
    last = keptNumber(subjects),
    isDue = async () => true,
  }: { last?: string; isDue?: (last: string) => Promise<boolean | undefined> } = {},
) {
  if (last) {
    const { answered, data, ...reply } = await inquire(payInfo, { out_trade_no: last })
    if (!answered) return void toastIfFailed(reply)
    if (data && (isPaid(data) || money === undefined)) return last
    const isSame = data && !paymentOf(last)?.isRefused && toCents(data.pay_money) === toCents(money)
    const isStillDue = isSame ? await isDue(last) : false
    if (isStillDue) return last
    if (isStillDue === undefined) return undefined
  }
  const out_trade_no = await create()
  if (out_trade_no === '') showToast({ title: '未获取到支付信息，请重试' })
  return out_trade_no
}

/** Seconds until the shop is asked again; the last one repeats. */
const pauses = [1, 1, 1, 1, 1, 2, 3, 5, 10, 30, 60]
let asked = 0
let timer: ReturnType<typeof setTimeout> | undefined

/** How many times in a row the shop has refused to speak of a payment. After some time, the payment counts as closed. */
const refusals = new Map<string, number>()

async function ask(tradeNo: string) {
  const status = await inquire(payStatus, { out_trade_no: tradeNo })
  if (!status.answered) return
  const count = status.code === 0 ? 0 : (refusals.get(tradeNo) ?? 0) + 1
  refusals.set(tradeNo, count)
  const { answered, data } = count ? await inquire(payInfo, { out_trade_no: tradeNo }) : status
  if (data && isPaid(data)) endPayment(tradeNo, true)
  // A payment that its provider has confirmed stays open, whatever the shop says: the money is gone.
  else if (count >= 10 && answered && mayBePaid([tradeNo])) endPayment(tradeNo, false)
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
