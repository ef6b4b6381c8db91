import { shallowReactive, shallowRef, watch } from 'vue'
import { onForeground } from '@/platform/foreground'
import type { PaymentOutcome } from '@/platform/payment'
import { stored } from '@/platform/storage'
import { toCents } from '@/services/money'
import { refused, request } from '@/services/request'
import { currentLogin } from '@/services/session'
import { payInfo, payStatus } from './contract'

/**
 * The payments that were begun on this phone, until the shop says how they ended. A provider tells the phone first, and
 * the shop some seconds or minutes later. Meanwhile nobody must pay again or close what is paid, also after the browser has
 * loaded the app anew. So whoever offers that asks `isBeingConfirmed`, and loads again by `onPaymentEnd`.
 */
const noPayment = {
  out_trade_no: '',
  /** What else it pays: other trade numbers, or names for what has none before it is bought. */
  subjects: [''],
  /** A provider has it, or had it when the app was closed. */
  isHanded: false,
  /** The provider has said that it is paid. */
  isConfirmed: false,
  /** When it began, in milliseconds. */
  time: 0,
}
type Payment = typeof noPayment
const saved = stored('payments', [noPayment])

/** Providers try for about a day to reach the shop. What is still open then, only people can clear up. */
const longest = 2 * 24 * 3600 * 1000

const read = () => (saved.get() ?? []).filter(({ time }) => time > Date.now() - longest)
const payments = shallowRef(read())

/** Other tabs may have changed them. */
const refresh = () => (payments.value = read())
watch(currentLogin, refresh)
window.addEventListener('storage', refresh)

function change(how: (payments: Payment[]) => Payment[]) {
  payments.value = how(read())
  saved.set(payments.value)
}

const put = (payment: Partial<Payment> & Pick<Payment, 'out_trade_no' | 'subjects'>) =>
  change((all) => [
    ...all.filter(({ out_trade_no }) => out_trade_no !== payment.out_trade_no),
    { ...noPayment, time: Date.now(), ...payment },
  ])

const pays = ({ out_trade_no, subjects }: Payment, subject: string) =>
  subject !== '' && (out_trade_no === subject || subjects.includes(subject))

/** The trade number of the payment for one of these subjects that the provider has confirmed, and the shop hasn't. */
export const beingConfirmed = (subjects: readonly string[]) =>
  payments.value.find((payment) => payment.isConfirmed && subjects.some((subject) => pays(payment, subject)))
    ?.out_trade_no

/** Whether something was paid of which the shop hasn't heard yet. Then it can be neither paid nor closed. */
export const isBeingConfirmed = (subject: string) => beingConfirmed([subject]) !== undefined

/** Whether a provider has this payment, and nobody knows more. */
export const isAwaited = (tradeNo: string) =>
  payments.value.some(({ out_trade_no, isHanded }) => isHanded && out_trade_no === tradeNo)

/** What the shop has said about payments since the app was opened: whether they are paid, or else closed. */
const ends = shallowReactive(new Map<string, boolean>())

export const wasPaid = (tradeNo: string) => ends.get(tradeNo) === true

/** Whether it is paid, even if what the shop has sent before says otherwise. */
export const isPaidHere = (tradeNo: string) => isBeingConfirmed(tradeNo) || wasPaid(tradeNo)

/** Calls `changed` whenever the shop has heard of a payment, or has closed it. */
export const onPaymentEnd = (changed: () => unknown) => watch(() => ends.size, changed)

/** The shop has said how a payment ended. */
export function endPayment(tradeNo: string, isPaid: boolean) {
  const subjects = payments.value.find(({ out_trade_no }) => out_trade_no === tradeNo)?.subjects ?? []
  change((all) => all.filter(({ out_trade_no }) => out_trade_no !== tradeNo))
  ends.set(tradeNo, isPaid)
  if (isPaid) subjects.filter(Boolean).forEach((subject) => ends.set(subject, true))
}

/** A provider gets a payment. */
export const handOver = (out_trade_no: string, subjects: readonly string[] = []) =>
  put({ out_trade_no, subjects: [...subjects], isHanded: true })

/** The provider has said something about it. After a login of somebody else it isn't known here any more. */
export function hear(tradeNo: string, { state }: PaymentOutcome) {
  const heard = { isHanded: state === 'paid' || state === 'launched', isConfirmed: state === 'paid' }
  change((all) =>
    all.map((payment) => (payment.out_trade_no === tradeNo ? { ...payment, ...heard } : payment)),
  )
  askSoon()
}

/**
 * The trade number for something that gets one only to be paid. Who tries again pays the same one, which no provider takes
 * twice; `create` makes a new one when there is none, or when it is paid, closed or for another sum. Absent when the user
 * was told why there is none.
 */
export async function tradeNumberFor(
  subjects: readonly string[],
  money: string | number,
  create: () => Promise<string | undefined>,
) {
  const last = payments.value.find(
    (payment) => subjects.length && payment.subjects.join() === subjects.join(),
  )
  if (last) {
    const info = await request(payInfo, { out_trade_no: last.out_trade_no })
    if (info.lost) return void refused(info)
    if (info.data?.pay_status === 0 && toCents(info.data.pay_money) === toCents(money))
      return last.out_trade_no
  }
  const out_trade_no = await create()
  if (out_trade_no) put({ out_trade_no, subjects: [...subjects] })
  return out_trade_no
}

/** Seconds until the shop is asked again; the last one repeats. */
const pauses = [1, 1, 1, 1, 1, 2, 3, 5, 10, 30, 60]
let asked = 0
let timer: ReturnType<typeof setTimeout> | undefined

/** How often in succession the shop has refused to speak of a payment. After some time that means it is closed. */
const refusals = new Map<string, number>()

async function ask({ out_trade_no }: Payment) {
  const { lost, code, data } = await request(payStatus, { out_trade_no })
  if (lost) return
  const count = code === 0 ? 0 : (refusals.get(out_trade_no) ?? 0) + 1
  refusals.set(out_trade_no, count)
  if (count === 10 || (code === 0 && data.pay_status)) endPayment(out_trade_no, count === 0)
}

function askLater() {
  clearTimeout(timer)
  const handed = payments.value.filter(({ isHanded }) => isHanded)
  if (!handed.length || document.hidden) return
  timer = setTimeout(() => void Promise.all(handed.map(ask)).then(askLater), 1000 * (pauses[asked++] ?? 60))
}

function askSoon() {
  asked = 0
  askLater()
}

onForeground(askSoon)
askSoon()
