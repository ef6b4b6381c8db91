import { oneOrMore } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

/** What a customer wrote about a goods item. Pictures are paths joined by ",". */
export type GoodsEvaluation = typeof noEvaluation
const noEvaluation = {
  member_headimg: '',
  member_name: '',
  is_anonymous: 0,
  create_time: 0,
  content: '',
  images: '',
}

/** An evaluation with its stars, the shop's answers and the follow-up. */
export type WholeEvaluation = typeof noWholeEvaluation
const noWholeEvaluation = {
  ...noEvaluation,
  /** Up to 5 stars. */
  scores: 0,
  /** The shop's answer. */
  explain_first: '',
  /** The follow-up, shown once approved. */
  again_content: '',
  again_is_audit: 0,
  again_images: '',
  again_explain: '',
}

/** 1 good, 2 medium, 3 bad, by the number of stars. */
export const explainTypeOf = (scores: number) => (scores >= 4 ? 1 : scores > 1 ? 2 : 3)

/** 1 for on. `evaluate_status`: customers may evaluate goods. `evaluate_show`: others see the evaluations. */
export const usualEvaluateConfig = { evaluate_show: 0, evaluate_audit: 1, evaluate_status: 1 }
export const evaluateConfig = endpoint('/api/goodsevaluate/config', {
  strict: true,
  data: usualEvaluateConfig,
})

export const firstEvaluations = endpoint('/api/goodsevaluate/firstinfo', {
  strict: true,
  fields: typed<{ goods_id: number }>(),
  data: oneOrMore(noEvaluation),
})
export const evaluationCounts = endpoint('/api/goodsevaluate/getgoodsevaluate', {
  fields: typed<{ goods_id: number | string }>(),
  data: { total: 0, haoping: 0, zhongping: 0, chaping: 0 },
})
/** `explain_type`: empty for all. */
export const evaluationPage = endpoint('/api/goodsevaluate/page', {
  fields: typed<PageFields & { goods_id: number | string; explain_type: number | string }>(),
  data: pageOf(noWholeEvaluation),
})
