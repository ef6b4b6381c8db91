import { saysCancelled, type MiniProgram, type Provider } from '@/assumed'

/**
 * "launched": the customer pays elsewhere, and comes back to the app afterwards. "unknown": only the shop can say whether
 * the money was taken.
 */
export type PaymentOutcome =
  { state: 'paid' | 'cancelled' | 'launched' } | { state: 'failed' | 'unknown'; reason: string }

const unavailable: PaymentOutcome = {
  state: 'failed',
  reason: '当前浏览器不支持该支付方式，请在手机客户端中支付',
}

/** Whether a refusal means that the provider no longer takes this trade number. */
export const refusesNumber = (words: string) => /订单号重复|(订单|交易)已经?(过期|关闭)/.test(words)

/** Whether a refusal says for certain that this trade number is paid. "有可能已经支付成功" doesn't. */
export const saysPaid = (words: string) => /已经?被?(支付|付款)/.test(words) && !words.includes('可能')

/** Whether a refusal means that the provider has had this trade number before. Somebody may have paid it then. */
export const mayMeanPaid = (words: string) =>
  /重复(支付|付款)|已经?被?(支付|付款)/.test(words) || refusesNumber(words)

/** A provider's words that leave open whether the money was taken, such as "处理中". */
const doubts =
  /未知|处理中|确认中|重复|已经?被?(支付|付款)|网络|连接|超时|繁忙|unknown|process|network|connect|fetch|time.?out/i

function wordsOf(error: unknown) {
  const words = error instanceof Error ? error.message : error
  return typeof words === 'string' ? words : ''
}

/** A code without words isn't a certain failure. */
function failureOf(reason: string): PaymentOutcome {
  const says = /\p{L}/u.test(reason.replace(/^\w+:fail/, ''))
  return { state: says && !doubts.test(reason) ? 'failed' : 'unknown', reason }
}

/** Pays with the phone's payment service. */
export async function requestPayment(provider: Provider, orderInfo: unknown): Promise<PaymentOutcome> {
  if (!window.paymentService) return unavailable
  try {
    await window.paymentService.pay(provider, orderInfo)
    return { state: 'paid' }
  } catch (error) {
    return saysCancelled[provider](wordsOf(error)) ? { state: 'cancelled' } : failureOf(wordsOf(error))
  }
}

/** Leaves for a mini program that takes the payment. */
export async function launchMiniProgram(program: MiniProgram): Promise<PaymentOutcome> {
  if (!window.paymentService?.launchMiniProgram) return unavailable
  try {
    await window.paymentService.launchMiniProgram(program)
    return { state: 'launched' }
  } catch (error) {
    return failureOf(wordsOf(error))
  }
}

export const launchScene = () => window.paymentService?.scene
