import { endpoint, typed } from '../../services/endpoint.ts'

interface OrderField {
  order_id: number | string
}

export type EvaluatedLine = typeof noLine
const noLine = {
  order_no: '',
  order_goods_id: 0,
  goods_id: 0,
  sku_id: 0,
  sku_name: '',
  sku_image: '',
  price: '',
}

/** The lines of an order that can be evaluated. `evaluate_status` 1: for a second time. */
export const orderEvaluation = endpoint('/api/order/evluateinfo', {
  strict: true,
  fields: typed<OrderField>(),
  data: { evaluate_status: 0, list: [noLine] },
})

/** What a customer writes about a line. Pictures are paths joined by ",". */
export type Evaluation = typeof noEvaluation
export const noEvaluation = {
  content: '',
  images: '',
  /** 1 to 5 stars, and the kind of evaluation that follows from them. */
  scores: 0,
  explain_type: 0,
  order_goods_id: 0,
  goods_id: 0,
  sku_id: 0,
  sku_name: '',
  sku_price: '',
  sku_image: '',
}
/** What the customer adds about a line later. */
export type FollowUp = typeof noFollowUp
export const noFollowUp = {
  order_goods_id: 0,
  goods_id: 0,
  sku_id: 0,
  again_content: '',
  again_images: '',
}

/** `goods_evaluate` is JSON of `Evaluation[]`. */
export const evaluateOrder = endpoint('/api/goodsevaluate/add', {
  strict: true,
  changes: true,
  fields: typed<
    OrderField & {
      goods_evaluate: string
      order_no: string
      member_name: string
      member_headimg: string
      is_anonymous: number
    }
  >(),
})
/** `goods_evaluate` is JSON of `FollowUp[]`. */
export const evaluateAgain = endpoint('/api/goodsevaluate/again', {
  strict: true,
  changes: true,
  fields: typed<OrderField & { goods_evaluate: string }>(),
})
