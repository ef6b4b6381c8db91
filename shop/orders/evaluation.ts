import {
  evaluateAgain,
  evaluateOrder,
  noEvaluation,
  noFollowUp,
  orderEvaluation,
} from '../../src/features/orders/evaluationContract.ts'
import { readAs } from '../../src/platform/json.ts'
import { formatCents } from '../../src/services/money.ts'
import { descriptionOf } from '../goods/description.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { orderFor } from './access.ts'
import type { Order, OrderLine } from './order.ts'

export const isEvaluated = ({ lines }: Order) => lines.some(({ review }) => review)

/** Customers evaluate what they have, and once more later. */
export const canEvaluate = ({ status, lines }: Order) =>
  status === 'completed' && !lines.some(({ review }) => review?.again_content)

function evaluatedOrder(call: Call<{ order_id: number | string }>) {
  const order = orderFor(call)
  if (!canEvaluate(order)) throw new Refusal('订单当前状态不能评价')
  return order
}

/** The lines of an order with what was written about each of them. */
function matching<Entry extends { order_goods_id: number }>({ lines }: Order, entries: Entry[]) {
  return lines.map((line): [OrderLine, Entry] => {
    const entry = entries.find(({ order_goods_id }) => order_goods_id === line.order_goods_id)
    if (!entry) throw new Refusal('请评价全部商品')
    return [line, entry]
  })
}

export const evaluationRoutes = [
  on(orderEvaluation, (call) => {
    const order = evaluatedOrder(call)
    return ok({
      evaluate_status: isEvaluated(order) ? 1 : 0,
      list: order.lines.map(({ order_goods_id, sku, charges }) => {
        const { goods_id, sku_id, sku_name, sku_image } = descriptionOf(sku)
        const price = formatCents(charges[0]?.price ?? sku.price)
        return { order_no: order.order_no, order_goods_id, goods_id, sku_id, sku_name, sku_image, price }
      }),
    })
  }),

  on(evaluateOrder, (call) => {
    const order = evaluatedOrder(call)
    const { goods_evaluate, is_anonymous } = call.fields
    if (isEvaluated(order)) throw new Refusal('订单已评价')
    const { nickname, headimg = '' } = order.buyer
    for (const [line, { content, images, scores }] of matching(
      order,
      readAs(goods_evaluate, [noEvaluation]),
    )) {
      if (scores < 1 || scores > 5) throw new Refusal('请选择评分')
      line.review = {
        evaluate_id: line.order_goods_id * 1000,
        sku_name: descriptionOf(line.sku).sku_name,
        member_headimg: headimg,
        member_name: nickname,
        is_anonymous: Number(is_anonymous),
        create_time: Math.floor(Date.now() / 1000),
        scores,
        content: content || '此用户没有填写评价。',
        images,
        explain_first: '',
        again_content: '',
        again_is_audit: 0,
        again_images: '',
        again_explain: '',
      }
      call.shop.reviews.add(line.sku.goods, line.review)
    }
    return ok()
  }),

  on(evaluateAgain, (call) => {
    const order = evaluatedOrder(call)
    for (const [{ review }, entry] of matching(order, readAs(call.fields.goods_evaluate, [noFollowUp]))) {
      const { again_content, again_images } = entry
      if (!review) throw new Refusal('请先评价订单')
      if (!again_content.trim()) throw new Refusal('商品的评价不能为空哦')
      Object.assign(review, { again_content, again_images, again_is_audit: 1 })
    }
    return ok()
  }),
]
