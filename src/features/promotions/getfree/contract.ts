import { goodsInPromotion } from '../contract.ts'

/** Goods with others in trade-up. */
export const getfreePage = goodsInPromotion('/getfree/api/getfree/page')
