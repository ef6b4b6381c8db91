import { testPayment } from '@/features/goods/detail/parameters'
import { showModal, showToast } from '@/platform/dialogs'
import { onForeground } from '@/platform/foreground'
import {
  launchMiniProgram,
  launchScene,
  mayMeanPaid,
  requestPayment,
  type PaymentOutcome,
} from '@/platform/payment'
import { isOnTop, useStillHere, type Screen } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { config } from '@/services/config'
import { toCents } from '@/services/money'
import { needsLogin, request, toastIfFailed } from '@/services/request'
import { isLoggedIn } from '@/services/session'
import { isPaid, startPayment } from './contract'
import { loadPayInfo } from './loadPayInfo'
import { askToPayAgain } from './paymentQuestions'
import {
  duesOf,
  endPayment,
  handOver,
  isAlreadyPaid,
  keepNumber,
  numberBeingConfirmed,
  orderName,
  recordOutcome,
  stateOf,
  subjectsOf,
  wasPaid,
} from './paymentsUnderWay'
import { markResultRead, openPayResult, showResultLater } from './payResult'
import type { PaySource } from './paySource'
import type { PayType } from './payTypes'

/** What the user has confirmed, and what else the payment needs to know. */
interface Confirmed {
  /** The kind of purchase; empty for ordinary orders. */
  paySource: PaySource
  money: string | number
  payType?: PayType
  /** The result replaces the screen. */
  endsScreen?: boolean
  /** Names what is paid for, such as an `orderName`. */
  subjects?: readonly string[]
  /** The trade numbers of earlier payments in doubt for the same subjects. They may be paid by now. */
  doubtful: readonly string[]
  /** Removes the loading cover, and lets the back key work again. */
  uncover: () => void
}

/**
 * Pays a trade number, and shows the result. Nothing is paid if the user leaves the screen before a provider has the payment. If
 * the shop wants a different sum than the user has confirmed, nothing is paid either, and the function resolves with that sum.
 */
export async function payTrade(
  tradeNo: string,
  { paySource, money, payType, ...confirmed }: Confirmed,
  screen: Screen,
): Promise<string | undefined> {
  const ifStillHere = useStillHere(screen)
  if (!isOnTop(screen)) return undefined

  const { info } = await loadPayInfo(tradeNo)
  // The payments of a member whose login has just ended must stay as they are.
  if (!info || !isOnTop(screen) || !isLoggedIn()) return undefined
  const { pay_money, order_id } = info
  const out_trade_no = info.out_trade_no || tradeNo
  // Only an ordinary order can be recognised by its id. A recharge, for example, may have the same id as an order.
  const name = !paySource && order_id ? orderName({ order_id, out_trade_no }) : out_trade_no
  const known = confirmed.subjects ?? subjectsOf(tradeNo)
  const subjects = known.length ? known : [name]
  keepNumber(out_trade_no, subjects)
  const dues = duesOf(out_trade_no)
  /** Shows the result if the trade number, or what it is for, is paid by now. Returns whether it is. */
  const showPaid = () => {
    if (isPaid(info) || dues.every(wasPaid)) endPayment(out_trade_no, true)
    const paid = [out_trade_no, ...dues].some(wasPaid)
      ? out_trade_no
      : (numberBeingConfirmed(dues) ?? confirmed.doubtful.find(isAlreadyPaid))
    if (paid) ifStillHere(() => openPayResult(paid, { above: !confirmed.endsScreen }))
    return paid !== undefined
  }
  if (showPaid()) return undefined
  if (pay_money && toCents(pay_money) !== toCents(money)) return pay_money
  if (!payType) showToast({ title: '请选择支付方式！' })
  else {
    const next = { tradeNo: out_trade_no, type: payType.type }
    // An earlier payment may arrive while the question is open.
    if ((await askToPayAgain([out_trade_no, ...subjects], next)) && !showPaid())
      await pay(out_trade_no, pay_money, payType, confirmed, showPaid, screen)
  }
  return undefined
}

async function pay(
  tradeNo: string,
  money: string,
  payType: PayType,
  { endsScreen, subjects, uncover }: Pick<Confirmed, 'endsScreen' | 'subjects' | 'uncover'>,
  showPaid: () => boolean,
  screen: Screen,
) {
  const ifStillHere = useStillHere(screen)
  const { type, provider } = payType
  const started = await request(startPayment, {
    out_trade_no: tradeNo,
    pay_type: type,
    is_matched: 0,
    scene: provider ? undefined : testPayment.get() ? 1175 : launchScene(),
  })
  if (!isOnTop(screen)) return
  uncover()
  const showResult = () => ifStillHere(() => openPayResult(tradeNo, { above: !endsScreen }))
  if (toastIfFailed(started)) {
    // Without an answer or a valid login, the user stays on the screen and can try again.
    if (!started.answered || needsLogin(started)) return
    // This counts as a try: the shop may be passing on what the provider says, perhaps that an earlier try was paid.
    const { message: reason } = started
    handOver(tradeNo, subjects, type, money)
    recordOutcome(tradeNo, { state: mayMeanPaid(reason) ? 'unknown' : 'failed', reason }, type)
    await timeToRead()
    return showResult()
  }
  // Another provider may have confirmed the payment meanwhile.
  if (showPaid()) return
  handOver(tradeNo, subjects, type, money)
  if (!endsScreen) showResultLater(tradeNo, screen, subjects)
  const answer = provider ? requestPayment(provider, started.data.data) : launchPayProgram(started.data)
  /** If nothing was paid, the user reads why at once, even on a different screen. */
  async function handleOutcome(outcome: PaymentOutcome) {
    recordOutcome(tradeNo, outcome, type)
    // If nothing was paid, the user now reads that. So the result needn't open later.
    if (stateOf(tradeNo) === 'idle') markResultRead(tradeNo)
    if (outcome.state === 'cancelled') {
      showToast({ title: '您已取消支付' })
      await timeToRead()
    }
    if (outcome.state === 'failed') {
      await showModal({ content: `支付失败,失败原因: ${outcome.reason}`, showCancel: false })
    }
  }
  const { outcome, isBack } = await waitFor(answer)
  if (outcome) await handleOutcome(outcome)
  else void answer.then(handleOutcome)
  // While the customer is in a mini program, the result waits.
  if (outcome?.state !== 'launched' || isBack) showResult()
}

/** Lets the user read a message before the result covers the screen. */
const timeToRead = () => wait(2000)

/**
 * Waits for the provider's answer, which may get lost on the way from the provider's app. So once the user is back, it waits only
 * 5 more seconds.
 */
async function waitFor(answer: Promise<PaymentOutcome>) {
  let isBack = false
  let stop: (() => void) | undefined
  const waited = new Promise<undefined>((resolve) => {
    stop = onForeground(() => {
      isBack = true
      setTimeout(resolve, 5000)
    })
  })
  const outcome = await Promise.race([answer, waited])
  stop?.()
  return { outcome, isBack }
}

/** The mini program reads the payment from its address, where the values mustn't be encoded. */
function launchPayProgram(data: Record<string, unknown>): Promise<PaymentOutcome> {
  const fields = Object.entries(data).map(([name, value]) => [name, String(value ?? '')] as const)
  return launchMiniProgram({
    id: config.payMiniProgramId,
    path: `pages/index/index?${fields.map((field) => field.join('=')).join('&')}`,
    extraData: Object.fromEntries(fields),
  })
}
