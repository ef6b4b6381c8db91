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
export const refusesNumber = (words: string) =>
  /订单号重复|(订单|交易)(已经?(过期|关闭|超时)|超时已?关闭)/.test(words)

const paid = /已经?(被|成功|完成)?(支付|付款)/

/** Whether a refusal says for certain that this trade number is paid. "订单已支付或已关闭" doesn't. */
export const saysPaid = (words: string) => paid.test(words) && !/可能|或者?已/.test(words)

/** Whether a refusal means that the provider has had this trade number before. Somebody may have paid it then. */
export const mayMeanPaid = (words: string) =>
  paid.test(words) || /重复(支付|付款)/.test(words) || refusesNumber(words)

/** Whether the provider couldn't answer, or is still at work. The same trade number may work the next time. */
export const isTemporary = (words: string) =>
  /处理中|确认中|网络|连接|超时|繁忙|process|network|connect|fetch|time.?out/i.test(words)

/** Whether a provider's words leave open whether the money was taken. */
const isUnclear = (words: string) =>
  isTemporary(words) || paid.test(words) || /未知|重复|unknown/i.test(words)

function wordsOf(error: unknown) {
  const words = error instanceof Error ? error.message : error
  return typeof words === 'string' ? words : ''
}

/** A code without words isn't a certain failure. */
function failureOf(reason: string): PaymentOutcome {
  const says = /\p{L}/u.test(reason.replace(/^\w+:fail/, ''))
  return { state: says && !isUnclear(reason) ? 'failed' : 'unknown', reason }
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
