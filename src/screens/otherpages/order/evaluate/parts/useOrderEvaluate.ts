/*
 * Loads the lines of an order as entries that a customer can edit, and sends them as a first
 * evaluation or, at `evaluate_status` 1, as an addition. The lines come through `load`, whose
 * `loaded` merges them with entries kept from an earlier visit. `save` checks the entries, hands
 * them to `sendEvaluation` and, once they were accepted, sets `isDone`, which ends the question on
 * leaving and keeps `busy` true so that they aren't sent twice.
 */
import { computed, ref } from 'vue'
import { evaluateConfig } from '@/features/goods/evaluationContract'
import { requestMember } from '@/features/member/memberRecord'
import { orderDetail } from '@/features/orders/contract'
import { evaluateAgain, evaluateOrder, orderEvaluation } from '@/features/orders/evaluationContract'
import { orderListLink } from '@/features/orders/orderListLink'
import { useOrderLoad } from '@/features/orders/useOrderLoad'
import { showToast } from '@/platform/dialogs'
import { useFinish, useScreen } from '@/platform/screens'
import { keepEntries } from '@/services/kept'
import { leaveTo } from '@/services/navigation'
import { request, toastIfFailed } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { useAction } from '@/ui/form/useAction'
import { useLeaveQuestion } from '@/ui/form/useLeaveQuestion'
import { useLoad } from '@/ui/states/useLoad'
import { entryFor, toEvaluation, toFollowUp, type Entry } from './entries'

/** The evaluation of the order `order_id`. */
export function useOrderEvaluate() {
  const screen = useScreen()
  const finish = useFinish()
  const { order_id = '' } = screen.query
  if (!order_id) leaveTo(orderListLink())

  const entries = ref<Entry[]>([])
  const isAnonymous = ref(true)
  /** The order's `evaluate_status`, which says whether the entries are for a first evaluation. */
  let status = 0
  let kept = keepEntries(
    'evaluation',
    () => ({ status, entries: entries.value, isAnonymous: isAnonymous.value }),
    'member',
  )
  const load = useOrderLoad(() => request(orderEvaluation, { order_id }), {
    refusal: '未获取到订单数据',
    pause: 1000,
    form: true,
    loaded({ data }) {
      // Kept entries count only for the same `evaluate_status`: words for a first evaluation (0)
      // aren't offered as an addition (1).
      const before = kept?.status === data.evaluate_status ? kept : undefined
      status = data.evaluate_status
      entries.value = data.list.map((line) => {
        const entry = before?.entries.find((other) => other.line.order_goods_id === line.order_goods_id)
        // The order of the spreads matters: defaults first, then what was kept, and the fresh
        // `line` last, so that an old price or name from the kept entry can't win.
        return { ...entryFor(line), ...entry, line }
      })
      isAnonymous.value = before?.isAnonymous ?? true
      // Somebody else who logs in here must not find these entries.
      kept = undefined
    },
  })
  const isAgain = computed(() => load.data?.evaluate_status === 1)
  const config = useLoad(() => request(evaluateConfig), { once: true })
  const member = useLoad(
    async () => {
      const reply = await requestMember()
      toastIfFailed(reply, reply.code < 0 && reply.answered)
      return reply
    },
    { membersOnly: true, once: true },
  )

  const isDone = ref(false)
  // Changed stars or a changed `isAnonymous` alone raise no question, and neither does text of
  // mere spaces.
  useLeaveQuestion(() =>
    !isDone.value && entries.value.some(({ text, pictures }) => text.trim() || pictures.length)
      ? '评价尚未提交，离开后需重新填写'
      : undefined,
  )

  function send() {
    const goods_evaluate = (toText: (entry: Entry) => object) => JSON.stringify(entries.value.map(toText))
    if (isAgain.value) return request(evaluateAgain, { order_id, goods_evaluate: goods_evaluate(toFollowUp) })
    return request(evaluateOrder, {
      order_id,
      goods_evaluate: goods_evaluate(toEvaluation),
      order_no: entries.value[0]?.line.order_no ?? '',
      member_name: member.data?.nickname ?? '',
      member_headimg: member.data?.headimg ?? '',
      is_anonymous: isAnonymous.value ? 1 : 0,
    })
  }

  const sendEvaluation = sendOnce(send, {
    ask: () => request(orderDetail, { order_id }),
    // The evaluation counts as received if the order has moved on since it was loaded, for example
    // from `evaluate_status` 0 to 1, or if its `is_evaluate` is no longer 1.
    isDone: ({ is_evaluate, evaluate_status }) =>
      is_evaluate !== 1 || evaluate_status !== load.data?.evaluate_status,
  })

  const { run: save, busy } = useAction(async () => {
    if (config.data?.evaluate_status === 0) return showToast({ title: '商家未开启商品评价功能' })
    // Only an addition needs words; a first evaluation may go out with stars alone.
    const isMissing = isAgain.value && entries.value.some(({ text }) => !text.trim())
    if (isMissing) return showToast({ title: '商品的评价不能为空哦' })
    if (toastIfFailed(await sendEvaluation())) return
    showToast({ title: '评价成功' })
    // This has to be set before leaving, or the question about unsent entries would come up.
    isDone.value = true
    finish(() => leaveTo(orderListLink()), 1000)
  })

  return { load, entries, isAgain, isAnonymous, save, busy: computed(() => busy.value || isDone.value) }
}
