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
 * The payments that were begun on this phone, until the shop says how they ended, or a month has passed. A provider tells the
 * phone first, and the shop some seconds or minutes later. Meanwhile nobody must pay again or close what is paid, also after the
 * browser has loaded the app anew. Who shows what the shop has told before, such as a list of orders, asks `isAlreadyPaid` and
 * loads again by `onPaymentEnd`. Who has just asked the shop himself asks `isBeingConfirmed`.
 */
const payments = leftOpen('payments', {
  out_trade_no: '',
  /** What it pays: orders, by `orderName`, or names for what has no trade number before it is bought. */
  subjects: [''],
  /** The pay types whose providers have it, or had it when the app was closed. */
  handedTo: [''],
  /** The provider has said that it is paid. */
  isConfirmed: false,
  /** The provider no longer takes the trade number, or one of its orders was paid by another. */
  isRefused: false,
})
type Payment = ReturnType<typeof payments.own>[number]

/** After a login the shop has to tell whose payments to look for. */
export const findPayments = payments.find

const put = (payment: Omit<Payment, 'time' | 'login'>) =>
  payments.put(payment, (other) => other.out_trade_no === payment.out_trade_no)

/**
 * The name of an order. Its number is that of its last payment, which can pay others, too, and which not all lists tell. So the
 * order counts by its id, or by the number of the payment itself.
 */
export const orderName = ({ order_id, out_trade_no }: Pick<PayInfo, 'order_id' | 'out_trade_no'>) =>
  `order-${order_id} ${out_trade_no}`

const isOrder = (subject: string) => subject.startsWith('order-')

/** What a subject counts by. */
const partsOf = (subject: string) => subject.split(' ').filter(Boolean)

const pays = ({ out_trade_no, subjects }: Payment, subject: string) =>
  partsOf(subject).some((part) => part === out_trade_no || subjects.some((paid) => partsOf(paid)[0] === part))

/** The trade number of the payment for one of these subjects that the provider has confirmed, and the shop hasn't. */
export const beingConfirmed = (subjects: readonly string[]) =>
  payments.own().find((payment) => payment.isConfirmed && subjects.some((subject) => pays(payment, subject)))
    ?.out_trade_no

/** Whether something was paid of which the shop hasn't heard yet. Then it can be neither paid nor closed. */
export const isBeingConfirmed = (subject: string) => beingConfirmed([subject]) !== undefined

/**
 * Whether a provider has a payment for one of these subjects, and nobody knows what became of it. The user may have given
 * it up, so he decides. The payment `again` can be tried again: no provider takes the same one twice, but two may.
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

/** What the shop has said about payments since the app was opened: whether they are paid, or else closed. */
const outcomes = shallowReactive(new Map<string, boolean>())

export const wasPaid = (subject: string) => partsOf(subject).some((part) => outcomes.get(part) === true)

/** Whether it is paid, even if what the shop has sent before says otherwise. */
export const isAlreadyPaid = (subject: string) => isBeingConfirmed(subject) || wasPaid(subject)

/** Calls `changed` whenever the shop has heard of a payment, or has closed it. */
export const onPaymentEnd = (changed: () => unknown) => watch(() => [...outcomes.values()], changed)

const paymentOf = (tradeNo: string) => payments.own().find(({ out_trade_no }) => out_trade_no === tradeNo)

/** Whether a provider has it, or the shop has said how it ended. */
export const wasHandedOver = (tradeNo: string) =>
  outcomes.has(tradeNo) || Boolean(paymentOf(tradeNo)?.handedTo.length)

/** Whether its payment was begun here, or is the next step of an order from here. A link may lead to somebody else's. */
export const isKnownHere = (tradeNo: string) => paymentOf(tradeNo) !== undefined

/** Whether it was begun here and no provider has it: it was cancelled, refused or has failed. */
export const hasFailed = (tradeNo: string) =>
  paymentOf(tradeNo)?.handedTo.length === 0 && !mayBePaid([tradeNo])

/** What it pays, as far as that is known. */
export const subjectsOf = (tradeNo: string) => paymentOf(tradeNo)?.subjects ?? []

/** What must be paid only once: its orders, which can have other payments, too, or else this one. */
export function duesOf(tradeNo: string) {
  const orders = subjectsOf(tradeNo).filter(isOrder)
  return orders.length ? orders : [tradeNo]
}

/** Whether one of its orders has got another number since, as far as this phone knows. Then the money might reach none of them. */
const isOutdated = ({ time, subjects }: Payment) =>
  payments
    .own()
    .some(
      (other) => other.time > time && subjects.some((subject) => isOrder(subject) && pays(other, subject)),
    )

/** Whether it was begun here, and can be tried again under its number. */
export function canPayAgain(tradeNo: string) {
  const payment = paymentOf(tradeNo)
  return payment?.isRefused === false && !isOutdated(payment) && !beingConfirmed(duesOf(tradeNo))
}

/** The shop has said how a payment ended. */
export function endPayment(tradeNo: string, isPaid: boolean) {
  const subjects = subjectsOf(tradeNo)
  payments.change((all) => all.filter(({ out_trade_no }) => out_trade_no !== tradeNo))
  noteChange()
  outcomes.set(tradeNo, isPaid)
  if (!isPaid) return
  for (const [name] of subjects.map(partsOf)) if (name) outcomes.set(name, true)
  const isSame = (other: Payment) => subjects.some((subject) => pays(other, subject))
  const areOrders = subjects.some(isOrder)
  // No order is paid twice, and whatever else was refused has been replaced by this payment.
  if (areOrders)
    payments.change((all) => all.map((other) => (isSame(other) ? { ...other, isRefused: true } : other)))
  for (const other of payments.own().filter((one) => one.isRefused && isSame(one))) {
    if (!areOrders || other.subjects.every(wasPaid)) endPayment(other.out_trade_no, areOrders)
  }
}

/** A provider has still to say something. */
const noOutcome = { isConfirmed: false, isRefused: false }

/** Keeps the trade number for something that has no other way to it, whether a provider gets the payment or not. */
export function keepNumber(tradeNo: string, subjects?: readonly string[]) {
  const known = paymentOf(tradeNo) ?? { subjects: [], handedTo: [], ...noOutcome }
  // Orders keep the names by which the payment began, see `isFor`.
  const names = known.subjects.some(isOrder) ? known.subjects : (subjects ?? known.subjects)
  put({ ...known, out_trade_no: tradeNo, subjects: [...names] })
}

/** A provider gets a payment. */
export function handOver(tradeNo: string, subjects: readonly string[] = [], type = '') {
  const known = paymentOf(tradeNo)
  const handedTo = [...new Set([...(known?.handedTo ?? []), type])]
  put({ out_trade_no: tradeNo, subjects: known?.subjects ?? [...subjects], handedTo, ...noOutcome })
}

/** The provider has said something about it, maybe after a login of somebody else. */
export function recordOutcome(tradeNo: string, outcome: PaymentOutcome, type = '') {
  const { state } = outcome
  const isRefused = 'reason' in outcome && refusesNumber(outcome.reason)
  const isOver = state === 'cancelled' || state === 'failed'
  const changesTo = (payment: Payment) => ({
    isRefused: payment.isRefused || isRefused,
    handedTo: payment.handedTo.filter((other) => !isOver || other !== type),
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
 * provider may have the payment, that number also identifies them. A cancelled payment gets a new number, because some providers
 * refuse a repeated one.
 */
function isFor({ out_trade_no, subjects, handedTo }: Payment, wanted: readonly string[]) {
  const renamed = (number: string) => subjects.map((subject) => `${partsOf(subject)[0]} ${number}`)
  const names = handedTo.length ? [subjects, renamed(out_trade_no), renamed('')] : [subjects]
  return names.some((each) => each.join() === wanted.join())
}

/** The last trade number that was kept for exactly these subjects, if it can be taken again. */
export const keptNumber = (subjects: readonly string[]) =>
  payments
    .own()
    .filter((payment) => subjects.length && isFor(payment, subjects) && !isOutdated(payment))
    .pop()?.out_trade_no

/**
 * The trade number for something that gets one only to be paid. Who tries again pays the same one, which no provider takes
 * twice, and hears so if it is paid by now. `create` makes a new one when there is none, or when it is closed. So it does when
 * the provider has refused it, or it is for another sum than `money`, unless that is absent, for what can't be ordered again.
 * Others can also pay an order, of which its last number knows nothing: `isDue` asks for that. It is absent when the shop hasn't
 * answered, and the user was told so.
 * Absent or empty when the user was told why there is none.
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
    const canRepeat = isSame ? await isDue(last) : false
    if (canRepeat !== false) return canRepeat && last
  }
  const out_trade_no = await create()
  if (out_trade_no === '') showToast({ title: '未获取到支付信息，请重试' })
  return out_trade_no
}

/** Seconds until the shop is asked again; the last one repeats. */
const pauses = [1, 1, 1, 1, 1, 2, 3, 5, 10, 30, 60]
let asked = 0
let timer: ReturnType<typeof setTimeout> | undefined

/** How often in succession the shop has refused to speak of a payment. After some time that means it is closed. */
const refusals = new Map<string, number>()

async function ask(tradeNo: string) {
  const status = await inquire(payStatus, { out_trade_no: tradeNo })
  if (!status.answered) return
  const count = status.code === 0 ? 0 : (refusals.get(tradeNo) ?? 0) + 1
  refusals.set(tradeNo, count)
  const { answered, data } = count ? await inquire(payInfo, { out_trade_no: tradeNo }) : status
  if (data && isPaid(data)) endPayment(tradeNo, true)
  // The money of a confirmed one is gone, whatever the shop says.
  else if (count >= 10 && answered && mayBePaid([tradeNo])) endPayment(tradeNo, false)
}

/** The trade numbers whose results are open. */
const watched = new Set<string>()

/** Asks the shop as long as the result is open: it may be paid, whatever the provider has said, or in another browser. */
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
