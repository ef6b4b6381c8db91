import { cancelWords, paymentWords, type MiniProgram, type Provider } from '@/assumed'

/**
 * "launched": the customer pays in a mini program, which doesn't report back. "unknown": only the shop can say whether the money
 * was taken.
 */
export type PaymentOutcome =
  { state: 'paid' | 'cancelled' | 'launched' } | { state: 'failed' | 'unknown'; reason: string }

const unavailable: PaymentOutcome = {
  state: 'failed',
  reason: '当前浏览器不支持该支付方式，请在手机客户端中支付',
}

/** Whether a refusal means that the provider no longer takes this trade number. */
export const refusesNumber = (words: string) =>
  paymentWords.refused.test(words) || paymentWords.differs.test(words)

/** Whether a refusal says for certain that this trade number is paid. "订单已支付或已关闭" doesn't. */
export const saysPaid = (words: string) => paymentWords.paid.test(words) && !paymentWords.perhaps.test(words)

/** Whether a refusal may mean that this trade number is paid. */
export const mayMeanPaid = (words: string) =>
  paymentWords.paid.test(words) || paymentWords.repeated.test(words) || paymentWords.refused.test(words)

/** Whether the provider is still at work, or couldn't be reached. The same trade number may work the next time. */
export const isTemporary = (words: string) => paymentWords.temporary.test(words)

/** Whether a provider's words leave open whether the money was taken. */
const isUnclear = (words: string) =>
  isTemporary(words) || paymentWords.paid.test(words) || paymentWords.unclear.test(words)

function wordsOf(error: unknown) {
  const words = error instanceof Error ? error.message : error
  return typeof words === 'string' ? words : ''
}

/** An error without words, such as "requestPayment:fail -1", doesn't prove that no money was taken. */
function failureOf(reason: string): PaymentOutcome {
  const says = /\p{L}/u.test(reason.replace(/^\w+:fail/, ''))
  return { state: says && !isUnclear(reason) ? 'failed' : 'unknown', reason }
}

/** Lets the customer pay in the provider's app. */
export async function requestPayment(provider: Provider, orderInfo: unknown): Promise<PaymentOutcome> {
  if (!window.paymentService) return unavailable
  try {
    await window.paymentService.pay(provider, orderInfo)
    return { state: 'paid' }
  } catch (error) {
    const words = wordsOf(error)
    return cancelWords[provider].test(words) ? { state: 'cancelled' } : failureOf(words)
  }
}

/** Opens a mini program, for example to pay there. */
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
