import { showToast } from '@/platform/dialogs'
import { isHalfDayOld } from '@/platform/storage'
import { toCents } from '@/services/money'
import { inquire, toastIfFailed } from '@/services/request'
import { isPaid, payInfo } from './contract'
import {
  duesOf,
  isOrder,
  numberBeingConfirmed,
  ownPayments,
  partsOf,
  paymentOf,
  pays,
  retireNumber,
  type Payment,
} from './paymentsUnderWay'

/**
 * Whether one of the payment's orders has a newer payment. That may have given the order a new trade number, and money for the
 * old number might reach no order.
 */
const isOutdated = ({ time, subjects }: Payment) =>
  ownPayments().some(
    (other) => other.time > time && subjects.some((subject) => isOrder(subject) && pays(other, subject)),
  )

/** Whether the trade number can be used for this sum. If one of the sums isn't known, it can. */
const isForSum = ({ money }: Payment, wanted?: string | number) =>
  !money || !wanted || toCents(money) === toCents(wanted)

/**
 * Whether the next try has to use the same trade number. The provider may have taken the money, and only the same number keeps it
 * from taking the money again. Providers refuse a number that comes again with a different sum.
 */
function hasToRepeat(payment: Payment, money?: string | number) {
  const { handedTo, isRefused, repeatUntil } = payment
  if (isRefused || !isForSum(payment, money)) return false
  // No repeat after two unclear tries with one pay type: the provider may be refusing the number. Nor after half a day: the
  // offer, such as a recharge's gifts, may be outdated.
  if (handedTo.length) return !isHalfDayOld(payment) && new Set(handedTo).size === handedTo.length
  return Date.now() < repeatUntil
}

/** Whether this phone knows the payment, and its trade number can still be paid. `money` is the sum that the shop wants now. */
export function canPayAgain(tradeNo: string, money?: string) {
  const payment = paymentOf(tradeNo)
  return (
    payment?.isRefused === false &&
    isForSum(payment, money) &&
    !isOutdated(payment) &&
    !numberBeingConfirmed(duesOf(tradeNo))
  )
}

/**
 * Whether a payment is for exactly these subjects. An order's name may contain its old trade number, the payment's number, or
 * none, so all three forms are compared.
 */
function isFor({ out_trade_no, subjects }: Payment, wanted: readonly string[]) {
  const renamed = (number: string) => subjects.map((subject) => `${partsOf(subject)[0]} ${number}`)
  return [subjects, renamed(out_trade_no), renamed('')].some((names) => names.join() === wanted.join())
}

/** The last trade number for exactly these subjects, unless one of the orders has a newer payment. */
export const lastNumberFor = (subjects: readonly string[]) =>
  ownPayments()
    .filter((payment) => subjects.length && isFor(payment, subjects) && !isOutdated(payment))
    .pop()?.out_trade_no

interface Choice {
  /**
   * The trade number that the shop already has on record, such as for a presale's final payment. It is used until a provider
   * refuses it.
   */
  begun?: string
  /**
   * Whether the orders can still be paid with their last number. They may have been paid on a different phone. `undefined` if the
   * shop doesn't answer.
   */
  isDue?: (last: string) => Promise<boolean | undefined>
}

/**
 * Chooses the trade number for the next try to pay: the last one again, so that the money can't be taken twice, or a new one
 * from `create`. `askToPayAgain` may then ask the user first. The last row that fits applies:
 *
 *     tries with the last number                      next number          question
 *     the last was cancelled, or the only one failed  same for 10 minutes  none
 *     the last of several failed                      new                  none
 *     one was unclear                                 same for 12 hours    if the pay type changes
 *     two with the same pay type were unclear         new                  yes
 *     any, but the number can't be used again         new                  if one was unclear
 *     one was unclear, over 12 hours ago              new                  yes, for orders
 *
 * After an unclear try, a failure counts as unclear, too. If the provider was busy, a second unclear try with the same pay type
 * isn't counted. A number can't be used again if a provider has refused it, if the shop doesn't know it or wants a different sum,
 * or if one of the orders has changed or has a newer payment.
 *
 * Omit `money` for what can't be ordered again, such as a blind box: the number then stays as long as the shop knows it.
 *
 * Resolves with nothing or an empty text if there is no number. The user has then read why.
 */
export async function tradeNumberFor(
  subjects: readonly string[],
  money: string | number | undefined,
  create: () => Promise<string | undefined>,
  { begun, isDue = async () => true }: Choice = {},
) {
  const last = begun || lastNumberFor(subjects)
  if (last) {
    const { answered, data, ...reply } = await inquire(payInfo, { out_trade_no: last })
    if (!answered) return void toastIfFailed(reply)
    // If the last number is paid by now, the user sees its result.
    if (data && (isPaid(data) || money === undefined)) return last
    const payment = paymentOf(last)
    const isUsable = begun ? !payment?.isRefused : payment && hasToRepeat(payment, money)
    const isSame = isUsable && toCents(data?.pay_money) === toCents(money)
    const isStillDue = isSame ? await isDue(last) : false
    if (isStillDue) return last
    if (isStillDue === undefined) return undefined
  }
  const out_trade_no = await create()
  if (out_trade_no === '') showToast({ title: '未获取到支付信息，请重试' })
  else if (last && out_trade_no && out_trade_no !== last) retireNumber(last)
  return out_trade_no
}
