/*
 * Joins the routes of the separate subjects into one flat list, in which an endpoint is found by
 * its path. Each subject keeps its own handlers and exports them as an array; nothing is
 * registered by loading the module alone. The tests read this same list to learn which addresses
 * the shop answers and by which methods.
 */
import { accountRoutes } from './account/routes.ts'
import { addressRoutes } from './address/routes.ts'
import { articleRoutes } from './articles/routes.ts'
import { cartRoutes } from './cart/routes.ts'
import { checkoutRoutes } from './checkout/routes.ts'
import { couponRoutes } from './coupons/routes.ts'
import { distributionRoutes } from './distribution/routes.ts'
import { prizeRoutes } from './games/routes.ts'
import { goodsRoutes } from './goods/routes.ts'
import { layoutRoutes } from './layouts/routes.ts'
import { rewardRoutes } from './member/rewardRoutes.ts'
import { memberRoutes } from './member/routes.ts'
import { noteRoutes } from './notes/routes.ts'
import { refundRoutes } from './orders/refund/routes.ts'
import { orderRoutes } from './orders/routes.ts'
import { verificationRoutes } from './orders/verification/routes.ts'
import { paymentRoutes } from './payment/routes.ts'
import { pointRoutes } from './promotions/point/orderRoutes.ts'
import { promotionRoutes } from './promotions/routes.ts'
import { qualificationRoutes } from './qualifications/routes.ts'
import { siteRoutes } from './site/routes.ts'
import { poolRoutes } from './staff/pool/routes.ts'
import { staffRoutes } from './staff/routes.ts'
import { storeRoutes } from './stores/routes.ts'
import { chatRoutes } from './support/chatRoutes.ts'
import { supportRoutes } from './support/routes.ts'
import { uploadRoutes } from './uploads/routes.ts'
import { walletRoutes } from './wallet/routes.ts'
import { zoneRoutes } from './zones/routes.ts'

/**
 * A new subject needs both an import above and a spread here; with the import alone its endpoints
 * stay unanswered. A path may occur once in the whole list, after normalise, which shop.test.ts
 * checks. Given that, the order of the spreads doesn't decide which handler a path belongs to.
 */
export const routes = [
  ...accountRoutes,
  ...addressRoutes,
  ...articleRoutes,
  ...cartRoutes,
  ...chatRoutes,
  ...checkoutRoutes,
  ...couponRoutes,
  ...distributionRoutes,
  ...prizeRoutes,
  ...goodsRoutes,
  ...layoutRoutes,
  ...memberRoutes,
  ...noteRoutes,
  ...orderRoutes,
  ...paymentRoutes,
  ...pointRoutes,
  ...poolRoutes,
  ...promotionRoutes,
  ...qualificationRoutes,
  ...refundRoutes,
  ...rewardRoutes,
  ...siteRoutes,
  ...staffRoutes,
  ...storeRoutes,
  ...supportRoutes,
  ...uploadRoutes,
  ...verificationRoutes,
  ...walletRoutes,
  ...zoneRoutes,
]
