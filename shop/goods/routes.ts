import { evaluateConfig } from '../../src/features/goods/evaluations.ts'
import { ok, on } from '../protocol.ts'
import { listRoutes } from './lists.ts'

export const goodsRoutes = [
  ...listRoutes,
  on(evaluateConfig, () => ok({ evaluate_audit: 1, evaluate_show: 1, evaluate_status: 1 })),
]
