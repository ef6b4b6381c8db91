import { goodsInPromotion } from '../contract.ts'

/** Goods whose buyers get other goods cheaply or free. */
export const getfreePage = goodsInPromotion('/getfree/api/getfree/page')
