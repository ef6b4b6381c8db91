/*
 * Answers the requests for the reviews of goods: fixed settings, the first two reviews, counts by
 * kind and a page of them. Counts and pages both sort reviews with `kindOf`, so the number shown
 * for a kind agrees with the list behind it.
 */
import {
  evaluateConfig,
  evaluationCounts,
  evaluationPage,
  explainTypeOf,
  firstEvaluations,
} from '../../src/features/goods/evaluationContract.ts'
import { goodsById } from '../catalogue/catalogue.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'

/**
 * Unknown goods give an empty list, so their counts are 0 and no request is refused.
 */
const reviewsFor = ({ fields, shop }: Call<{ goods_id: number }>) => {
  const goods = goodsById(fields.goods_id)
  return goods ? shop.reviews.of(goods) : []
}

const kindOf = ({ scores }: { scores: number }) => explainTypeOf(scores)

export const evaluationRoutes = [
  on(evaluateConfig, () => ok({ evaluate_audit: 1, evaluate_show: 1, evaluate_status: 1 })),
  on(firstEvaluations, (call) => ok(reviewsFor(call).slice(0, 2))),

  on(evaluationCounts, (call) => {
    const reviews = reviewsFor(call)
    const count = (kind: number) => reviews.filter((review) => kindOf(review) === kind).length
    return ok({ total: reviews.length, haoping: count(1), zhongping: count(2), chaping: count(3) })
  }),

  on(evaluationPage, (call) => {
    const { explain_type } = call.fields
    // Without an `explain_type`, all reviews stay. The filter runs before paging, so pages are cut
    // from the chosen kind only.
    const reviews = reviewsFor(call).filter(
      (review) => !explain_type || kindOf(review) === Number(explain_type),
    )
    return ok(pageOf(reviews, call.fields))
  }),
]
