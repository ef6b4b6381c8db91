/*
 * Shows what can be evaluated in an order, saves a review for each of its lines, and later adds a
 * follow-up to these reviews. Every route gets its order through `evaluatedOrder`, so reach,
 * status and time limit are checked first. The two routes that write then match and check all
 * entries before their loops change anything. What has been written so far is read from the
 * reviews on the lines, not from a status of its own.
 */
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
import { timeOf } from './events.ts'
import type { Order, OrderLine } from './order.ts'

/**
 * One reviewed line is enough, because reviews are saved for all lines together.
 */
export const isEvaluated = ({ lines }: Order) => lines.some(({ review }) => review)

/** How long an order can be evaluated after its completion, in seconds. */
const evaluationTime = 60 * 86_400

/** Customers can evaluate a completed order, and add one follow-up. */
export const canEvaluate = (order: Order) =>
  order.status === 'completed' &&
  timeOf(order, 'completed') > Date.now() / 1000 - evaluationTime &&
  !order.lines.some(({ review }) => review?.again_content)

/**
 * An order out of the member's reach is refused as missing before its state is looked at.
 */
function evaluatedOrder(call: Call<{ order_id: number | string }>) {
  const order = orderFor(call)
  if (!canEvaluate(order)) throw new Refusal('订单当前状态不能评价')
  return order
}

/**
 * The lines of an order with what was written about each of them. If one entry is missing or wrong, all are refused
 * before any is saved.
 */
function matching<Entry extends { order_goods_id: number }>(
  { lines }: Order,
  entries: Entry[],
  check: (entry: Entry, line: OrderLine) => void,
) {
  // Goes through the lines rather than the entries, so entries for unknown lines are ignored. If
  // an id comes twice, the first entry counts.
  return lines.map((line): [OrderLine, Entry] => {
    const entry = entries.find(({ order_goods_id }) => order_goods_id === line.order_goods_id)
    if (!entry) throw new Refusal('请评价全部商品')
    check(entry, line)
    return [line, entry]
  })
}

/** Other customers load the pictures, so only files that were uploaded to the shop are allowed. */
function checkWords({ shop }: Call<object>, text: string, images: string) {
  if (text.length > 200) throw new Refusal('评价不能超过200字')
  // Splitting an empty text would give one empty path instead of none.
  const paths = images ? images.split(',') : []
  if (paths.length > 6 || !paths.every((path) => shop.uploads.has(path))) throw new Refusal('请先上传图片')
}

export const evaluationRoutes = [
  on(orderEvaluation, (call) => {
    const order = evaluatedOrder(call)
    return ok({
      evaluate_status: isEvaluated(order) ? 1 : 0,
      list: order.lines.map(({ order_goods_id, sku, charges }) => {
        const { goods_id, sku_id, sku_name, sku_image } = descriptionOf(sku)
        // A line can have several charges; the first one's price is shown, or the present price if
        // there are none.
        const price = formatCents(charges[0]?.price ?? sku.price)
        return { order_no: order.order_no, order_goods_id, goods_id, sku_id, sku_name, sku_image, price }
      }),
    })
  }),

  on(evaluateOrder, (call) => {
    const order = evaluatedOrder(call)
    const { goods_evaluate, is_anonymous } = call.fields
    // Without this, a second request would replace the reviews and add them to the shop's reviews
    // again.
    if (isEvaluated(order)) throw new Refusal('订单已评价')
    const { nickname, headimg = '' } = order.buyer
    // Scores are whole numbers from 1 to 5. The text may be empty here, unlike in a follow-up.
    const reviews = matching(order, readAs(goods_evaluate, [noEvaluation]), (entry) => {
      if (![1, 2, 3, 4, 5].includes(entry.scores)) throw new Refusal('请选择评分')
      checkWords(call, entry.content, entry.images)
    })
    for (const [line, { content, images, scores }] of reviews) {
      // Name and picture are copied, so the review keeps them if the profile changes. The empty
      // `again_content` leaves the order open for a follow-up, as `canEvaluate` looks at it.
      line.review = {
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
    // A blank follow-up has to be refused: an empty `again_content` counts as none, so the order
    // would stay open for another.
    const followUps = matching(order, readAs(call.fields.goods_evaluate, [noFollowUp]), (entry, line) => {
      if (!line.review) throw new Refusal('请先评价订单')
      if (!entry.again_content.trim()) throw new Refusal('商品的评价不能为空哦')
      checkWords(call, entry.again_content, entry.again_images)
    })
    for (const [{ review }, { again_content, again_images }] of followUps) {
      // Changes the review in place, which keeps its scores and first text. The check above has
      // already refused lines without a review, so the condition only narrows the type.
      if (review) Object.assign(review, { again_content, again_images, again_is_audit: 1 })
    }
    return ok()
  }),
]
