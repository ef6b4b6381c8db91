/*
 * Collects the promotions' routes under the names of their add-ons, then joins these and the
 * routes without such a name into one flat list. Where a promotion keeps its detail and its
 * checkout in separate modules, `routesFor` turns the checkout into routes, which are spread in
 * after those of the detail.
 */
import { routesFor } from '../checkout/routesFor.ts'
import type { Route } from '../protocol.ts'
import { baleCheckout } from './bale/checkout.ts'
import { baleRoute } from './bale/detail.ts'
import { bargainRoutes } from './bargain/routes.ts'
import { bundlingCheckout } from './bundling/checkout.ts'
import { bundlingRoutes } from './bundlings.ts'
import { fullReductionRoute } from './fullReductions.ts'
import { goodsPageRoutes } from './goodsPages.ts'
import { groupbuyRoutes } from './groupbuy/routes.ts'
import { pinfanRoutes } from './pinfan/routes.ts'
import { pintuanRoutes } from './pintuan/routes.ts'
import { pointCheckout } from './point/checkout.ts'
import { pointDetailRoutes } from './point/detail.ts'
import { presaleRoutes } from './presale/routes.ts'
import { seckillCheckout } from './seckill/checkout.ts'
import { seckillDetailRoutes } from './seckill/detail.ts'
import { topicRoutes } from './topic/routes.ts'

/** By the name of the add-on that the app asks for. */
export const promotions: Record<string, Route[]> = {
  bargain: bargainRoutes,
  bundling: [...bundlingRoutes, ...routesFor(bundlingCheckout)],
  groupbuy: groupbuyRoutes,
  pinfan: pinfanRoutes,
  pintuan: pintuanRoutes,
  pointexchange: [...pointDetailRoutes, ...routesFor(pointCheckout)],
  presale: presaleRoutes,
  seckill: [...seckillDetailRoutes, ...routesFor(seckillCheckout)],
  topic: topicRoutes,
}

/**
 * Bale, full reduction and goods page routes join only here, so a lookup by add-on name in
 * `promotions` doesn't find them. One level of `flat()` is enough because each entry there is
 * already a plain list of routes.
 */
export const promotionRoutes = [
  ...Object.values(promotions).flat(),
  baleRoute,
  ...routesFor(baleCheckout),
  fullReductionRoute,
  ...goodsPageRoutes,
]
