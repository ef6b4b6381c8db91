import { showToast } from '@/platform/dialogs'
import { toCents } from '@/services/money'
import { inquire, toastIfFailed } from '@/services/request'
import { isPaid, payInfo } from './contract'
import {
  beingConfirmed,
  duesOf,
  isOrder,
  ownPayments,
  partsOf,
  paymentOf,
  pays,
  refuseNumber,
  type Payment,
} from './paymentsUnderWay'

/** Whether one of the orders has a newer payment here. Money for the old one might then reach none of its orders. */
const isOutdated = ({ time, subjects }: Payment) =>
  ownPayments().some(
    (other) => other.time > time && subjects.some((subject) => isOrder(subject) && pays(other, subject)),
  )

/**
 * Whether a try is in doubt, and no provider has had two such tries. The next try then has to use the same trade number, because
 * a provider takes money only once for it.
 */
const hasToRepeat = ({ handedTo }: Payment) =>
  handedTo.length > 0 && new Set(handedTo).size === handedTo.length

/** Whether a provider seems to refuse the trade number, in words that the app doesn't know. */
const seemsRefused = (payment: Payment) => payment.vainTries >= 2 && !hasToRepeat(payment)

/** Whether the payment is known here, and can be tried again under its trade number. */
export function canPayAgain(tradeNo: string) {
  const payment = paymentOf(tradeNo)
  return payment?.isRefused === false && !isOutdated(payment) && !beingConfirmed(duesOf(tradeNo))
}

/**
 * Whether a payment is for exactly these subjects. Since it began, the shop may have written its number onto the orders, and some
 * lists show no number. While the number has to be repeated, such orders are recognised, too. Otherwise they get a new number,
 * because some providers refuse a repeated one.
 */
function isFor(payment: Payment, wanted: readonly string[]) {
  const { out_trade_no, subjects } = payment
  const renamed = (number: string) => subjects.map((subject) => `${partsOf(subject)[0]} ${number}`)
  const names = hasToRepeat(payment) ? [subjects, renamed(out_trade_no), renamed('')] : [subjects]
  return names.some((each) => each.join() === wanted.join())
}

/** The last trade number that was kept for exactly these subjects, unless one of the orders has a newer payment. */
export const lastNumberFor = (subjects: readonly string[]) =>
  ownPayments()
    .filter((payment) => subjects.length && isFor(payment, subjects) && !isOutdated(payment))
    .pop()?.out_trade_no

/**
 * The trade number for something that only gets one when it is paid. A new try uses the last number again, because a provider
 * takes money only once for it. If that number is paid by now, the user sees the result.
 *
 * `create` makes a new number when there is none, when the shop has closed the last one, when a provider refuses it, or when it
 * is for a sum other than `money`. For what can't be ordered again, `money` is absent: the last number then stays as long as the
 * shop knows it.
 *
 * An order may also have been paid under a number that isn't known here. So `isDue` asks whether the last number can still be
 * used. If it can't, `create` makes a new one. `isDue` resolves with `undefined` if the shop doesn't answer.
 *
 * `begun` is the number with which the shop has begun the payment. The shop may begin it only once, so a mere suspicion that a
 * provider refuses the number doesn't replace it.
 *
 * Resolves with nothing or an empty text if there is no number. The user has then read why.
 */
export async function tradeNumberFor(
  subjects: readonly string[],
  money: string | number | undefined,
  create: () => Promise<string | undefined>,
  {
    begun,
    isDue = async () => true,
  }: { begun?: string; isDue?: (last: string) => Promise<boolean | undefined> } = {},
) {
  const last = begun || lastNumberFor(subjects)
  if (last) {
    const { answered, data, ...reply } = await inquire(payInfo, { out_trade_no: last })
    if (!answered) return void toastIfFailed(reply)
    if (data && (isPaid(data) || money === undefined)) return last
    const payment = paymentOf(last)
    const isRefused = payment && (payment.isRefused || (!begun && seemsRefused(payment)))
    const isSame = data && !isRefused && toCents(data.pay_money) === toCents(money)
    const isStillDue = isSame ? await isDue(last) : false
    if (isStillDue) return last
    if (isStillDue === undefined) return undefined
  }
  const out_trade_no = await create()
  if (out_trade_no === '') showToast({ title: '未获取到支付信息，请重试' })
  else if (last && out_trade_no && out_trade_no !== last) refuseNumber(last)
  return out_trade_no
}
