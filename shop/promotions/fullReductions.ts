/*
 * Answers with the full reduction for a goods item and its rules, or with null if the goods are
 * unknown or have no reduction.
 */
import { fullReduction } from '../../src/features/goods/detailContract.ts'
import { goodsById } from '../catalogue/catalogue.ts'
import { fullReductionOf, nameAndKind, ruleOf } from '../catalogue/offers/fullReductions.ts'
import { ok, on } from '../protocol.ts'

export const fullReductionRoute = on(fullReduction, ({ fields }) => {
  const goods = goodsById(fields.goods_id)
  const reduction = goods && fullReductionOf(goods)
  return ok(reduction ? { ...nameAndKind(reduction), rule_json: reduction.rules.map(ruleOf) } : null)
})
