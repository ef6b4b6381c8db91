import { computed, reactive, ref } from 'vue'
import {
  applyForRefund,
  calculateRefund,
  refundData,
  refundDetail,
  refundList,
} from '@/features/orders/refund/contract'
import { countUnits, lineOf, orderLine, type RefundLine } from '@/features/orders/refund/refundRules'
import { useOrderLoad } from '@/features/orders/useOrderLoad'
import { refundInfo } from '@/features/orders/useOrderOperations'
import { showToast } from '@/platform/dialogs'
import { newestOnly } from '@/platform/newest'
import { useScreen, useStillHere } from '@/platform/screens'
import { ctrl } from '@/services/ctrl'
import { redirectTo } from '@/services/navigation'
import { inquire, request, requestPage, toastIfFailed } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import type { StepAction } from '@/ui/controls/quantity-stepper.vue'
import { useAction } from '@/ui/form/useAction'

/**
 * Asks for the refund of the line `order_goods_id`. In builds with `ctrl.YJTK`, it can be for several lines of the order that
 * the last screen has left in `refundInfo`, and the customer chooses how many units go back.
 */
export function useRefundApplication() {
  const { order_goods_id = '', type } = useScreen().query
  const ifStillHere = useStillHere()
  const order = ctrl.YJTK ? refundInfo.get() : undefined
  refundInfo.remove()

  /** The customer can come back to an application that was sent. */
  const isSent = ref(false)

  /** When the lines were loaded, in seconds. They had no refund under way then. */
  let openedAt = 0
  const firstLine = order?.order_goods[0]?.order_goods_id ?? order_goods_id
  const load = useOrderLoad(() => request(refundData, { order_goods_id: firstLine, ...(type && { type }) }), {
    refusal: '未获取到该订单项退款信息',
    showsReason: true,
    pause: 2500,
    form: true,
    loaded({ timestamp }) {
      openedAt = timestamp
    },
  })
  const lines = computed(() => {
    if (order) return order.order_goods.map(orderLine)
    return load.data ? [lineOf(load.data.order_goods_info)] : []
  })

  /** How many units go back, by line. */
  const units = reactive<Partial<Record<number, number>>>({})
  const total = ref('0.00')

  const refundGoods = () => {
    const all = lines.value.map(({ order_goods_id: id }) => ({
      order_goods_id: id,
      refund_num: units[id] ?? 0,
    }))
    return JSON.stringify(order ? all.filter(({ refund_num }) => refund_num > 0) : all)
  }

  /** A line that goes back. */
  const refundedLine = () =>
    lines.value.find(({ order_goods_id: id }) => units[id])?.order_goods_id ?? firstLine

  const begin = newestOnly()
  async function count({ order_goods_id: id, num }: RefundLine, action: StepAction, typed: number) {
    units[id] = countUnits(action, typed, num)
    const isNewest = begin()
    const { code, data } = await request(calculateRefund, { refund_goods: refundGoods() })
    if (isNewest() && code >= 0 && data) total.value = data
  }

  const refund_type = ref(0)
  const fields = reactive({ refund_reason: '', refund_remark: '' })

  const applyOnce = sendOnce(
    () =>
      request(applyForRefund, {
        refund_type: refund_type.value,
        ...fields,
        ...(ctrl.YJTK ? { refund_goods: refundGoods() } : { order_goods_id }),
      }),
    {
      async ask() {
        const reply = await inquire(refundDetail, { order_goods_id: refundedLine() })
        // The shop refuses if there is no refund.
        return reply.answered ? { ...reply, code: 0 } : reply
      },
      isDone: ({ refund_action_time }) => refund_action_time >= openedAt,
    },
  )

  /**
   * Where the refund can be seen. The list only has the user's own refunds, but people who serve customers apply for their
   * customers' refunds, too. The refund's own screen shows both, as soon as the shop has booked the refund.
   */
  async function findPlace() {
    const id = refundedLine()
    const { data } = await requestPage(refundList, {}, { page: 1, page_size: 20 })
    const isOwn = data.list.some(({ order_goods_id }) => String(order_goods_id) === String(id))
    return isOwn || !(await inquire(refundDetail, { order_goods_id: id })).data.refund_status
      ? '/otherpages/order/activist/activist'
      : `/otherpages/order/refund_detail/refund_detail?order_goods_id=${id}`
  }

  const { run: submit, busy } = useAction(async () => {
    if (!fields.refund_reason) return showToast({ title: '请选择退款原因' })
    if (ctrl.YJTK && !(Number(total.value) > 0)) return showToast({ title: '不符合退款条件' })
    const reply = await applyOnce()
    if (toastIfFailed(reply)) return
    showToast({ title: reply.message || '申请成功' })
    isSent.value = true
    const place = await findPlace()
    ifStillHere(() => redirectTo(place))
  })

  return {
    load,
    lines,
    /** What was paid for the order whose lines are refunded together. */
    orderMoney: order?.pay_money,
    counts: ctrl.YJTK,
    units,
    count,
    money: computed(() => (ctrl.YJTK ? total.value : (load.data?.order_goods_info.real_goods_money ?? ''))),
    refund_type,
    fields,
    submit,
    busy,
    isSent,
  }
}
