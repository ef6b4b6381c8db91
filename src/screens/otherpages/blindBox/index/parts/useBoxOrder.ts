import { computed, ref, type Ref } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import { errorOf } from '@/features/checkout/useCreation'
import { boxDetail, createBoxOrder, type BlindBoxInfo } from '@/features/games/blindBox/contract'
import { usePayment } from '@/features/payment/usePayment'
import { hideLoading, showModal, showToast } from '@/platform/dialogs'
import { formatAddress, useScreen } from '@/platform/screens'
import { readAs } from '@/platform/json'
import { formatCents, toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { storedToken } from '@/services/session'
import { openPopup } from '@/ui/popups/openPopup'
import type { Load } from '@/ui/states/useLoad'
import { deductionOf, dueFor, priceOf } from './price'
import type { useCabinet } from './useCabinet'

/** Sells the chosen box. One that the balance pays is opened at once; the others are found among the prizes. */
export function useBoxOrder(
  blindbox_id: number,
  info: Load<BlindBoxInfo | undefined>,
  cabinet: ReturnType<typeof useCabinet>,
) {
  const screen = useScreen()
  const back = formatAddress({ path: screen.path, query: { blindbox_id: `${blindbox_id}` } })
  const payment = usePayment()
  const is_balance = ref(0)
  /** The trade numbers of boxes that were ordered here. One whose payment was given up can still be paid. */
  const ordered = new Map<number, { out_trade_no: string; isPaid: boolean }>()

  const payMoney = computed(() => (info.data ? dueFor(info.data, is_balance.value === 1) : '0.00'))

  async function refuse({ code, message, data }: { code: number; message: string; data: unknown }) {
    cabinet.chosen.value = undefined
    void cabinet.encapsulation()
    if (![10, 12].includes(errorOf(data))) return void refused({ code, message })
    hideLoading()
    const agreed = await showModal({
      title: '订单未创建',
      content: message,
      showCancel: false,
      confirmText: '去设置',
    })
    if (agreed) redirectTo('/otherpages/member/address/address', { back })
  }

  async function blindOrderCreate(boxId: number, price: string) {
    const known = ordered.get(boxId)
    if (known) return known
    const isPaid = toCents(payMoney.value) === 0
    const reply = await request(createBoxOrder, {
      ...{ blindbox_id, blindbox_goods_id: boxId, price },
      is_balance: is_balance.value,
      order_key: `${screen.id}-${boxId}`,
    })
    // The box stays chosen after a lost answer: the next try brings the same order.
    if (reply.lost) return void refused(reply)
    if (reply.code < 0) return void (await refuse(reply))
    const order = { out_trade_no: readAs(reply.data, ''), isPaid }
    ordered.set(boxId, order)
    return order
  }

  /** Shows what was in a box that is paid. */
  async function getboxGoods(out_trade_no: string) {
    const reply = await request(boxDetail, { out_trade_no })
    is_balance.value = 0
    void cabinet.encapsulation()
    if (refused(reply)) return
    showToast({ title: '支付成功' })
    void openPopup(() => import('./BoxPrize.vue'), { prize: reply.data, tradeNo: out_trade_no }).then(() => {
      cabinet.chosen.value = undefined
      void cabinet.encapsulation()
      void info.load()
    })
  }

  function openBlind() {
    if (!storedToken()) return void openLogin(back)
    const { data } = info
    const box = cabinet.chosen.value
    if (!data) return
    if (!box) return showToast({ title: '请选择盒子' })
    const price = formatCents(priceOf(data))
    const deduction = deductionOf(data)
    void payment.open({
      paySource: '',
      payMoney,
      balance: deduction
        ? {
            isBalance: is_balance,
            balanceDeduct: formatCents(deduction),
            useBalance: () => (is_balance.value = 1 - is_balance.value),
          }
        : undefined,
      async confirm() {
        const order = await blindOrderCreate(box.id, price)
        if (!order?.isPaid) return order?.out_trade_no
        await getboxGoods(order.out_trade_no)
        return undefined
      },
    })
  }

  return { openBlind, back, busy: payment.busy as Ref<boolean> }
}
