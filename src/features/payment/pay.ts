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
import { isPaid, startPayment } from './contract'
import { loadPayInfo } from './loadPayInfo'
import { askToPayAgain } from './paymentQuestions'
import {
  beingConfirmed,
  countVainTry,
  duesOf,
  endPayment,
  handOver,
  isAlreadyPaid,
  keepNumber,
  orderName,
  recordOutcome,
  refuseNumber,
  stateOf,
  subjectsOf,
  wasPaid,
} from './paymentsUnderWay'
import { markResultRead, openPayResult, showResultLater } from './payResult'
import type { PaySource } from './paySource'
import type { PayType } from './payTypes'

/** What the user has confirmed. */
interface Confirmed {
  /** The kind of what is paid for; empty for ordinary orders. */
  paySource: PaySource
  money: string | number
  payType?: PayType
  /** The result takes the screen's place. */
  endsScreen?: boolean
  /** What the payment is for, see `paymentsUnderWay.ts`. */
  subjects?: readonly string[]
  /** Trade numbers that were in doubt for the same subjects before the user confirmed. They may be paid by now. */
  doubtful: readonly string[]
  /** Takes the loading cover away. */
  uncover: () => void
}

/**
 * Pays what the shop has recorded under a trade number, and shows the result. Stops if the user leaves the screen before a
 * provider has the payment. If the shop wants a sum other than the confirmed one, pays nothing and resolves with that sum.
 */
export async function payTrade(
  tradeNo: string,
  { paySource, money, payType, ...confirmed }: Confirmed,
  screen: Screen,
): Promise<string | undefined> {
  const ifStillHere = useStillHere(screen)
  if (!isOnTop(screen)) return undefined

  const { info } = await loadPayInfo(tradeNo)
  if (!info || !isOnTop(screen)) return undefined
  const { pay_money, order_id } = info
  const out_trade_no = info.out_trade_no || tradeNo
  // Lists know an ordinary order by this id. Recharges and the like have ids of their own, which could equal an order's.
  const name = !paySource && order_id ? orderName({ order_id, out_trade_no }) : out_trade_no
  const known = confirmed.subjects ?? subjectsOf(tradeNo)
  const subjects = known.length ? known : [name]
  keepNumber(out_trade_no, subjects)
  const dues = duesOf(out_trade_no)
  /** Shows the result if the payment, one of its orders or a doubtful payment is paid. */
  const showPaid = () => {
    if (isPaid(info) || dues.every(wasPaid)) endPayment(out_trade_no, true)
    const paid = [out_trade_no, ...dues].some(wasPaid)
      ? out_trade_no
      : (beingConfirmed(dues) ?? confirmed.doubtful.find(isAlreadyPaid))
    if (paid) ifStillHere(() => openPayResult(paid, { above: !confirmed.endsScreen }))
    return paid !== undefined
  }
  if (showPaid()) return undefined
  if (pay_money && toCents(pay_money) !== toCents(money)) return pay_money
  if (!payType) showToast({ title: '请选择支付方式！' })
  else {
    const again = { tradeNo: out_trade_no, type: payType.type }
    // It may have been paid while the question was open.
    if ((await askToPayAgain([out_trade_no, ...subjects], again)) && !showPaid())
      await pay(out_trade_no, payType, confirmed, showPaid, screen)
  }
  return undefined
}

async function pay(
  tradeNo: string,
  payType: PayType,
  { endsScreen, subjects, uncover }: Pick<Confirmed, 'endsScreen' | 'subjects' | 'uncover'>,
  showPaid: () => boolean,
  screen: Screen,
) {
  const ifStillHere = useStillHere(screen)
  const { type, provider } = payType
  // After a try in doubt, a failure may mean that the provider refuses the repeated trade number. The next try then gets a new
  // one, if possible.
  const wasInDoubt = stateOf(tradeNo) !== 'idle'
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
    if (started.lost && !wasInDoubt) countVainTry(tradeNo)
    // Without an answer or a valid login, the user stays on the screen and can try again.
    if (!started.answered || needsLogin(started)) return
    const { message } = started
    // These may be the words of the provider, who may have taken the money before.
    if (mayMeanPaid(message)) {
      handOver(tradeNo, subjects, type)
      recordOutcome(tradeNo, { state: 'unknown', reason: message }, type)
    } else if (wasInDoubt) refuseNumber(tradeNo)
    else countVainTry(tradeNo)
    await letRead()
    return showResult()
  }
  // Another provider may have confirmed the payment meanwhile.
  if (showPaid()) return
  handOver(tradeNo, subjects, type)
  if (!endsScreen) showResultLater(tradeNo, screen, subjects)
  const answer = provider ? requestPayment(provider, started.data.data) : launchPayProgram(started.data)
  /** Takes in what the provider says. If nothing was paid, the user reads why at once, even after leaving the screen. */
  async function take(outcome: PaymentOutcome) {
    recordOutcome(tradeNo, outcome, type)
    if (wasInDoubt && outcome.state === 'failed') refuseNumber(tradeNo)
    // If no earlier try is in doubt, the user now reads how the payment ended.
    if (stateOf(tradeNo) === 'idle') markResultRead(tradeNo)
    if (outcome.state === 'cancelled') {
      showToast({ title: '您已取消支付' })
      await letRead()
    }
    if (outcome.state === 'failed') {
      await showModal({ content: `支付失败,失败原因: ${outcome.reason}`, showCancel: false })
    }
  }
  const { outcome, isBack } = await firstOf(answer)
  if (outcome) await take(outcome)
  else void answer.then(take)
  // A customer who is still in a mini program sees the result after coming back.
  if (outcome?.state !== 'launched' || isBack) showResult()
}

/** Leaves time to read a message. Meanwhile the user can't start a new payment, which the result would cover. */
const letRead = () => wait(2000)

/**
 * Waits for what the provider says, but only some seconds once the app is in front again: the provider's answer may have got lost
 * on the way from its app.
 */
async function firstOf(answer: Promise<PaymentOutcome>) {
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

/** The mini program reads the payment from its address. The shop expects the values there as they are, not encoded. */
function launchPayProgram(data: Record<string, unknown>): Promise<PaymentOutcome> {
  const fields = Object.entries(data).map(([name, value]) => [name, String(value ?? '')] as const)
  return launchMiniProgram({
    id: config.payMiniProgramId,
    path: `pages/index/index?${fields.map((field) => field.join('=')).join('&')}`,
    extraData: Object.fromEntries(fields),
  })
}
