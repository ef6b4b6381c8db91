import type { Offer, OfferLine } from '../../catalogue/offers/offer.ts'

/** Goods that several customers buy together. The price of a line is that for joining a group. */
export interface GroupOffer extends Offer {
  /** How many customers make a group. */
  pintuan_num: number
  /** The most units in an order. */
  buy_num: number
  /** 1: it can be bought alone, too, at the usual price. */
  is_single_buy: 0 | 1
}

/** The customer who starts a group pays a little less. */
export const leaderPrice = ({ price }: OfferLine) => Math.round((price * 0.95) / 10) * 10
