import { computed, ref } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import { errorOf } from '@/features/checkout/contract'
import {
  boxDetail,
  boxPrizes,
  createBoxOrder,
  type BlindBoxInfo,
  type BlindBoxPrize,
} from '@/features/games/blindBox/contract'
import { useDoubt } from '@/features/member/useDoubt'
import { endPayment, keepNumber } from '@/features/payment/paymentsUnderWay'
import { openPayResult } from '@/features/payment/payResult'
import { paySource } from '@/features/payment/paySource'
import { lastNumberFor, tradeNumberFor } from '@/features/payment/tradeNumber'
import { usePayment } from '@/features/payment/usePayment'
import { hideLoading, showModal, showToast } from '@/platform/dialogs'
import { readAs } from '@/platform/json'
import { formatAddress, isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { everyRow } from '@/services/everyRow'
import { formatCents, toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { request, requestPage, toastIfFailed } from '@/services/request'
import { isLoggedIn } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { openPopup } from '@/ui/popups/openPopup'
import type { Load } from '@/ui/states/useLoad'
import BoxPrize from './BoxPrize.vue'
import { deductionOf, dueFor, priceOf } from './price'
import type { useCabinet } from './useCabinet'

/**
 * Sells the chosen box. If the balance pays for all of it, the customer sees at once what is in the box. Otherwise that is among
 * the customer's prizes after the payment.
 */
export function useBoxOrder(
  blindbox_id: number,
  info: Load<BlindBoxInfo | undefined>,
  cabinet: ReturnType<typeof useCabinet>,
) {
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  const back = formatAddress({ path: screen.path, query: { blindbox_id: `${blindbox_id}` } })
  const prizes = `/otherpages/blindBox/my_prize/my_prize?blindbox_id=${blindbox_id}` as const
  const payment = usePayment()
  const is_balance = ref(0)
  const payMoney = computed(() => (info.data ? dueFor(info.data, is_balance.value === 1) : '0.00'))

  /** The box ordered last, until the customer has seen what is in it, or has to pay for it. */
  const last = useDoubt(
    {
      kind: `blindbox ${blindbox_id}`,
      about: { id: 0 },
      async ask({ id }) {
        const { data: own } = await everyRow((page) =>
          requestPage(boxPrizes, { blindbox_id, diff: '1' }, page),
        )
        // If the prize is being sent, the customer has seen it before.
        const box = own?.find((one) => one.blindbox_goods_id === id && one.is_dispatch !== 1)
        if (!own) return 'silent'
        return box ? { id, tradeNo: box.out_trade_no } : 'nothing'
      },
    },
    { name: '盲盒订单', records: () => prizes },
  )

  function loadAgain() {
    cabinet.chosen.value = undefined
    void cabinet.encapsulation()
    // The price or the balance may have changed.
    void info.load()
  }

  async function refuse({ code, message, data }: { code: number; message: string; data: unknown }) {
    loadAgain()
    if (![10, 12].includes(errorOf(data))) return void toastIfFailed({ code, message })
    hideLoading()
    const agreed = await showModal({
      title: '订单未创建',
      content: message,
      showCancel: false,
      confirmText: '去设置',
    })
    if (agreed) ifStillHere(() => redirectTo('/otherpages/member/address/address', { back }))
  }

  /** Gives the trade number. */
  async function blindOrderCreate(blindbox_goods_id: number, price: string) {
    const order = { blindbox_id, blindbox_goods_id, is_balance: is_balance.value, price }
    const reply = await last.send({ id: blindbox_goods_id }, () => request(createBoxOrder, order))
    const tradeNo = reply.code < 0 ? '' : readAs(reply.data, '')
    if (tradeNo) return tradeNo
    if (reply.answered && reply.code < 0) return void (await refuse(reply))
    const found = await last.findOut()
    // A different tab may have ordered a different box.
    if (typeof found === 'object' && found.id === blindbox_goods_id) return found.tradeNo
    if (found !== 'silent') toastIfFailed(reply, true)
    return undefined
  }

  /**
   * Asks what is in a box that the balance has paid. Resolves with false if the shop refuses: it may be busy, or the balance too
   * low. If the customer has left the screen, or no answer came, the next attempt to open a box shows the prize.
   */
  async function getboxGoods(tradeNo: string): Promise<BlindBoxPrize | false | undefined> {
    const reply = await request(boxDetail, { out_trade_no: tradeNo })
    if (!isOnTop(screen) || (!reply.answered && toastIfFailed(reply))) return undefined
    if (reply.code < 0) return false
    // A different tab may have shown the prize.
    const isNews = last.get() !== undefined
    last.forget()
    endPayment(tradeNo, true)
    return isNews ? reply.data : undefined
  }

  async function showPrize(prize: BlindBoxPrize, tradeNo: string) {
    is_balance.value = 0
    showToast({ title: '支付成功' })
    void cabinet.encapsulation()
    await ifStillHere(() => openPopup(BoxPrize, { prize, tradeNo }))
    loadAgain()
  }

  const { run: openBlind, busy } = useAction(async () => {
    if (!isLoggedIn()) return openLogin(back)
    const earlier = await last.findOut()
    if (earlier === 'untellable' || earlier === 'silent') return
    if (earlier !== 'nothing') {
      const prize = await getboxGoods(earlier.tradeNo)
      if (prize) return showPrize(prize, earlier.tradeNo)
      loadAgain()
      if (prize === undefined) return
      // The result of the payment leads to the customer's prizes, or back here to choose the box again and pay for it.
      last.forget()
      keepNumber(earlier.tradeNo, cabinet.subjectsOf(earlier.id))
      paySource.set(prizes)
      return ifStillHere(() => openPayResult(earlier.tradeNo, { above: true }))
    }
    const { data } = info
    const box = cabinet.chosen.value
    if (!data) return
    if (!box) return showToast({ title: '请选择盒子' })
    const price = formatCents(priceOf(data))
    const deduction = deductionOf(data)
    const subjects = cabinet.subjectsOf(box.id)
    let opened: (() => Promise<unknown>) | undefined
    await payment.open({
      paySource: prizes,
      payMoney,
      subjects,
      // The order decides on the use of the balance. Once a box is ordered, only the rest is left to pay.
      balance:
        deduction && !lastNumberFor(subjects)
          ? {
              isBalance: is_balance,
              balanceDeduct: formatCents(deduction),
              useBalance: () => (is_balance.value = 1 - is_balance.value),
            }
          : undefined,
      // Without a sum: a box can't be ordered again, even if its price has changed.
      confirm: () =>
        tradeNumberFor(subjects, undefined, async () => {
          const tradeNo = await blindOrderCreate(box.id, price)
          if (!tradeNo) return undefined
          const prize = toCents(payMoney.value) ? false : await getboxGoods(tradeNo)
          if (prize) opened = () => showPrize(prize, tradeNo)
          if (prize !== false) return undefined
          if (toCents(payMoney.value)) last.forget()
          return tradeNo
        }),
      changed: () => void info.load(),
    })
    await opened?.()
  })

  return { openBlind, busy, back }
}
