/*
 * Joins the four groups of goods routes into the one list exported here.
 */
import { detailRoutes } from './detail.ts'
import { evaluationRoutes } from './evaluations.ts'
import { listRoutes } from './lists.ts'
import { rememberedRoutes } from './rememberedRoutes.ts'

export const goodsRoutes = [...listRoutes, ...detailRoutes, ...evaluationRoutes, ...rememberedRoutes]
