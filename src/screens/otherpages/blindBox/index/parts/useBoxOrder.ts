import { computed, ref, type Ref } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import { errorOf } from '@/features/checkout/contract'
import { boxDetail, boxPrizes, createBoxOrder, type BlindBoxInfo } from '@/features/games/blindBox/contract'
import { useDoubt } from '@/features/member/useDoubt'
import { isPaid, payInfo } from '@/features/payment/contract'
import { usePayment } from '@/features/payment/usePayment'
import { hideLoading, showModal, showToast } from '@/platform/dialogs'
import { readAs } from '@/platform/json'
import { formatAddress, isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { everyRow } from '@/services/everyRow'
import { formatCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { refused, request, requestPage } from '@/services/request'
import { isLoggedIn } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { openPopup } from '@/ui/popups/openPopup'
import type { Load } from '@/ui/states/useLoad'
import { lacksPapers } from './lacksPapers'
import { deductionOf, dueFor, priceOf } from './price'
import type { useCabinet } from './useCabinet'

/**
 * Sells the chosen box. Where the balance pays all of it, the customer sees at once what is in it; otherwise he finds it
 * among his prizes.
 */
export function useBoxOrder(
  blindbox_id: number,
  info: Load<BlindBoxInfo | undefined>,
  /** Why nobody can buy a box now, if so. */
  closed: Ref<string>,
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
        // What is on its way to him was seen.
        const box = own?.find((one) => one.blindbox_goods_id === id && one.is_dispatch !== 1)
        return own && (box?.out_trade_no ?? false)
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

  async function blindOrderCreate(blindbox_goods_id: number, price: string) {
    const order = { blindbox_id, blindbox_goods_id, is_balance: is_balance.value, price }
    const reply = await last.send(
      { id: blindbox_goods_id },
      () => request(createBoxOrder, order),
      ({ code, answered }) => code < 0 && answered,
    )
    if (reply.answered) return reply.code < 0 ? void (await refuse(reply)) : readAs(reply.data, '')
    const found = await last.findOut()
    if (found === false) refused(reply)
    return found || undefined
  }

  /** Whether something is left to pay. Where there was nothing to pay, the shop may have no payment. */
  async function isDue(out_trade_no: string) {
    const { data } = await request(payInfo, { out_trade_no })
    if (!data || isPaid(data)) return false
    last.forget()
    return true
  }

  /** Shows what is in a box that is paid. */
  async function getboxGoods(out_trade_no: string) {
    const reply = await request(boxDetail, { out_trade_no })
    // Who has left, or got no answer, sees it when he opens the next one.
    if (!isOnTop(screen) || (!reply.answered && refused(reply))) return
    last.forget()
    is_balance.value = 0
    if (!refused(reply)) {
      showToast({ title: '支付成功' })
      void cabinet.encapsulation()
      const prize = { prize: reply.data, tradeNo: out_trade_no }
      await ifStillHere(() => openPopup(() => import('./BoxPrize.vue'), prize))
    }
    loadAgain()
  }

  const { run: openBlind, busy } = useAction(async () => {
    if (!isLoggedIn()) return openLogin(back)
    const earlier = await last.findOut()
    if (earlier === undefined) return
    if (earlier && !(await isDue(earlier))) return getboxGoods(earlier)
    const { data } = info
    const box = cabinet.chosen.value
    if (!data) return
    if (closed.value) return showToast({ title: closed.value })
    if (!box) return showToast({ title: '请选择盒子' })
    if ((await lacksPapers(data, ifStillHere)) || !isOnTop(screen)) return
    const price = formatCents(priceOf(data))
    const deduction = deductionOf(data)
    let paid = ''
    await payment.open({
      paySource: prizes,
      payMoney,
      subjects: [`blindbox/${blindbox_id}/${box.id}`],
      balance: deduction
        ? {
            isBalance: is_balance,
            balanceDeduct: formatCents(deduction),
            useBalance: () => (is_balance.value = 1 - is_balance.value),
          }
        : undefined,
      async confirm() {
        const tradeNo = cabinet.ordered.get(box.id) ?? (await blindOrderCreate(box.id, price))
        if (tradeNo && (await isDue(tradeNo))) {
          cabinet.ordered.set(box.id, tradeNo)
          return tradeNo
        }
        paid = tradeNo ?? ''
        return undefined
      },
      changed: () => void info.load(),
    })
    if (paid) await getboxGoods(paid)
  })

  return { openBlind, busy, back }
}
