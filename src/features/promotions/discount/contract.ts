/*
 * Names the shop's path for the list of discounted goods.
 */
import { goodsInPromotion } from '../contract.ts'

export const discountPage = goodsInPromotion('/discount/api/Discount/page')
