/*
 * Turns a line of an order into an editable entry, and the entry into the fields of a first
 * evaluation or of an addition. Both join the pictures with commas, so no pictures give an empty
 * string.
 */
import { explainTypeOf } from '@/features/goods/evaluationContract'
import type { EvaluatedLine, Evaluation, FollowUp } from '@/features/orders/evaluationContract'

/** What a customer has entered for a line. */
export interface Entry {
  line: EvaluatedLine
  scores: number
  text: string
  /** Paths. */
  pictures: string[]
}

/**
 * Five stars are the start, so a line that nobody rates goes out with the best grade.
 */
export const entryFor = (line: EvaluatedLine): Entry => ({ line, scores: 5, text: '', pictures: [] })

export const toEvaluation = ({ line, scores, text, pictures }: Entry): Evaluation => ({
  content: text,
  images: pictures.join(','),
  scores,
  explain_type: explainTypeOf(scores),
  order_goods_id: line.order_goods_id,
  goods_id: line.goods_id,
  sku_id: line.sku_id,
  sku_name: line.sku_name,
  sku_price: line.price,
  sku_image: line.sku_image,
})

export const toFollowUp = ({ line, text, pictures }: Entry): FollowUp => ({
  order_goods_id: line.order_goods_id,
  goods_id: line.goods_id,
  sku_id: line.sku_id,
  again_content: text,
  again_images: pictures.join(','),
})
