import type { Offer, OfferLine } from '../../catalogue/offers/offer.ts'

/** Goods that several customers buy together. The lines have the price for who joins a group. */
export interface GroupOffer extends Offer {
  /** How many make a group. */
  pintuan_num: number
  /** The most units in an order. */
  buy_num: number
  /** It can also be bought alone, at the usual price. */
  is_single_buy: 0 | 1
}

/** Who starts a group pays a little less. */
export const leaderPrice = ({ price }: OfferLine) => Math.round((price * 0.95) / 10) * 10
