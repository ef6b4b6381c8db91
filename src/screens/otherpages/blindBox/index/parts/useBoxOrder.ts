import { computed, ref, type Ref } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import { errorOf } from '@/features/checkout/lastOrder'
import { boxDetail, createBoxOrder, type BlindBoxInfo } from '@/features/games/blindBox/contract'
import { payInfo } from '@/features/payment/contract'
import {
  beingConfirmed,
  endPayment,
  onPaymentEnd,
  tradeNumberFor,
  wasPaid,
} from '@/features/payment/paymentsUnderWay'
import { usePayment } from '@/features/payment/usePayment'
import { hideLoading, showModal, showToast } from '@/platform/dialogs'
import { formatAddress, isOnTop, onShow, useScreen, useStillHere } from '@/platform/screens'
import { readAs } from '@/platform/json'
import { formatCents, toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { isLoggedIn } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { openPopup } from '@/ui/popups/openPopup'
import type { Load } from '@/ui/states/useLoad'
import { lacksPapers } from './lacksPapers'
import { deductionOf, dueFor, priceOf } from './price'
import type { useCabinet } from './useCabinet'
import { prizesOf, type useLastBox } from './useLastBox'

/** For questions that the shop answers alike when they are repeated after a lost answer. */
async function askTwice<Answer extends { lost: boolean; message: string }>(ask: () => Promise<Answer>) {
  const reply = await ask()
  // Without a message the user knows why there is no answer.
  return reply.lost ? ask() : reply
}

/** Sells the chosen box, and shows what is in those that are paid: at once, or when the customer is back from a provider. */
export function useBoxOrder(
  blindbox_id: number,
  info: Load<BlindBoxInfo | undefined>,
  /** Why nobody can buy a box now, if so. */
  closed: Ref<string>,
  cabinet: ReturnType<typeof useCabinet>,
  last: ReturnType<typeof useLastBox>,
) {
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  const back = formatAddress({ path: screen.path, query: { blindbox_id: `${blindbox_id}` } })
  const payment = usePayment()
  const is_balance = ref(0)
  const payMoney = computed(() => (info.data ? dueFor(info.data, is_balance.value === 1) : '0.00'))
  /** The trade numbers of boxes that were ordered here, until their prizes have been shown. */
  const ordered = new Set<string>()

  async function refuse({ code, message, data }: { code: number; message: string; data: unknown }) {
    last.forget()
    cabinet.chosen.value = undefined
    void cabinet.encapsulation()
    // The price or the balance may have changed.
    void info.load()
    if (![10, 12].includes(errorOf(data))) return void refused({ code, message })
    hideLoading()
    const agreed = await showModal({
      title: '订单未创建',
      content: message,
      showCancel: false,
      confirmText: '去设置',
    })
    if (agreed) ifStillHere(() => redirectTo('/otherpages/member/address/address', { back }))
  }

  async function blindOrderCreate(blindbox_goods_id: number, price: string, name: string) {
    // With another choice about the balance it is another order.
    const order_key = `${name}/${is_balance.value}`
    const order = { blindbox_id, blindbox_goods_id, is_balance: is_balance.value, price, order_key }
    const reply = await askTwice(() => request(createBoxOrder, order))
    // The box stays chosen after a lost answer: the next try brings the same order.
    if (!reply.answered) return void refused(reply)
    if (reply.code < 0) return void (await refuse(reply))
    return readAs(reply.data, '')
  }

  /** Shows what was in a box that is paid. It is the customer's, even if nobody can tell him now what it is. */
  async function getboxGoods(out_trade_no: string) {
    const reply = await askTwice(() => request(boxDetail, { out_trade_no }))
    // He sees it when he comes back.
    if (!isOnTop(screen)) return void ordered.add(out_trade_no)
    last.forget()
    is_balance.value = 0
    void cabinet.encapsulation()
    if (reply.lost) {
      const agreed = await showModal({
        title: '支付成功',
        content: '网络异常，暂时无法显示奖品。奖品已存放至“我的奖品”。',
        cancelText: '关闭',
        confirmText: '前往查看',
      })
      if (agreed) ifStillHere(() => redirectTo(prizesOf(blindbox_id)))
    } else if (!refused(reply)) {
      const prize = { prize: reply.data, tradeNo: out_trade_no }
      await ifStillHere(() => openPopup(() => import('./BoxPrize.vue'), prize))
    }
    cabinet.chosen.value = undefined
    void cabinet.encapsulation()
    void info.load()
  }

  const { run: showPrizes } = useAction(async () => {
    const next = () => (payment.busy.value || !isOnTop(screen) ? undefined : [...ordered].find(wasPaid))
    for (let tradeNo = next(); tradeNo; tradeNo = next()) {
      ordered.delete(tradeNo)
      await getboxGoods(tradeNo)
    }
  })
  onPaymentEnd(showPrizes)

  /** The shop has told that a box is paid. */
  function notePaid(out_trade_no: string) {
    ordered.add(out_trade_no)
    endPayment(out_trade_no, true)
    showToast({ title: '支付成功' })
  }

  /** Orders a box. Resolves with its trade number when something of it is left to pay. */
  async function order(create: () => Promise<string | undefined>, name: string) {
    const out_trade_no = await tradeNumberFor([name], payMoney.value, create)
    if (!out_trade_no) return undefined
    // Only the shop knows whether the balance was enough. It may have no payment where there was nothing to pay.
    const reply = await request(payInfo, { out_trade_no })
    if (!reply.answered) return void refused(reply)
    if (reply.data ? reply.data.pay_status === 0 : toCents(payMoney.value) !== 0) {
      ordered.add(out_trade_no)
      return out_trade_no
    }
    notePaid(out_trade_no)
    return undefined
  }

  const { run, busy } = useAction(async (act: () => Promise<unknown>) => {
    await act()
    await showPrizes()
  })
  const openBlind = () => run(buy)
  onShow(() => void run(showLast))

  /** The customer may have left before he knew whether a box is his. */
  async function showLast() {
    const tradeNo = await last.look()
    if (tradeNo) notePaid(tradeNo)
  }

  async function buy() {
    if (!isLoggedIn()) return openLogin(back)
    const { data } = info
    const box = cabinet.chosen.value
    if (!data) return
    if (closed.value) return showToast({ title: closed.value })
    if (!box) return showToast({ title: '请选择盒子' })
    // The same box again is the same order.
    const isAgain = last.get()?.id === box.id
    const earlier = await (isAgain ? last.look() : last.findOut())
    if (earlier) return notePaid(earlier)
    if (earlier === undefined && !isAgain) return
    if ((await lacksPapers(data, ifStillHere)) || !isOnTop(screen)) return
    const price = formatCents(priceOf(data))
    const deduction = deductionOf(data)
    const name = `blindbox/${blindbox_id}/${box.id}`
    const known = beingConfirmed([name])
    if (known) ordered.add(known)
    await payment.open({
      paySource: prizesOf(blindbox_id),
      payMoney,
      subjects: [name],
      balance: deduction
        ? {
            isBalance: is_balance,
            balanceDeduct: formatCents(deduction),
            useBalance: () => (is_balance.value = 1 - is_balance.value),
          }
        : undefined,
      async confirm() {
        if (last.get()?.id === box.id) last.forget()
        const answer = await last.send(
          { id: box.id },
          () => order(() => blindOrderCreate(box.id, price, name), name),
          (tradeNo) => tradeNo !== undefined,
        )
        return typeof answer === 'object' ? void refused(answer) : answer
      },
      changed: () => void info.load(),
    })
  }

  return { openBlind, busy, back }
}
