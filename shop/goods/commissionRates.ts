/** The kind of a sale as the app knows it by number: ordinary, flash sale, discount or combination package. */
export type PromotionType = 0 | 1 | 2 | 3

const typeOf: Partial<Record<string, PromotionType>> = { seckill: 1, discount: 2, bundling: 3 }

/** The kind of a sale by the offer that sets its price. */
export const promotionTypeOf = (offer = '') => typeOf[offer] ?? 0

/** The shares of the price that salesmen of the three levels earn, by the kind of sale. */
export const commissionRates: Record<PromotionType, Record<1 | 2 | 3, number>> = {
  0: { 1: 0.005, 2: 0.01, 3: 0.02 },
  1: { 1: 0.002, 2: 0.004, 3: 0.008 },
  2: { 1: 0.003, 2: 0.006, 3: 0.012 },
  3: { 1: 0.004, 2: 0.008, 3: 0.015 },
}
