import { periodOf, offersFrom, type Offer, type OfferLine } from './offer.ts'

/** Goods that are booked with a deposit before they are in stock. The price of a line is the deposit. */
export interface PresaleOffer extends Offer {
  /** How much of the price the deposit covers, as a multiple of the deposit. */
  worth: number
  /** The most units for a customer. */
  presale_num: number
  /** 1: the deposit isn't given back. */
  is_deposit_back: 0 | 1
  /** When the rest can be paid, in hours from the end of the presale. */
  rest: { from: number; to: number }
  /** The days between the payment of the rest and the delivery. Without it, the delivery has a fixed date. */
  deliver?: number
}

const table = offersFrom<Omit<PresaleOffer, keyof Offer>>({
  流感抗原检测试剂: [
    20,
    { worth: 1.5, presale_num: 10, is_deposit_back: 0, rest: { from: 0, to: 72 }, deliver: 7 },
  ],
  // The rest can be paid at once, so that this can be tried.
  智能分药盒: [10, { worth: 1, presale_num: 5, is_deposit_back: 1, rest: { from: -97, to: 48 }, deliver: 3 }],
  春季新采菊花: [15, { worth: 1.2, presale_num: 20, is_deposit_back: 0, rest: { from: 24, to: 96 } }],
})

/** Presales have the ids of their goods. */
export const presales: PresaleOffer[] = table.map((offer) => ({ ...offer, id: offer.goods.goods_id }))

/** How much of the price the deposit of a unit covers, in cents. */
export const worthOf = ({ worth }: PresaleOffer, { price }: OfferLine) => Math.round(price * worth)

const hour = 3600

/** When the rest is due and when the goods are sent, for a customer who books now. Times are in seconds. */
export function scheduleOf(offer: PresaleOffer, now: number) {
  const { end } = periodOf(offer, now)
  const pay_end_time = end + offer.rest.to * hour
  const { deliver } = offer
  return {
    pay_start_time: end + offer.rest.from * hour,
    pay_end_time,
    /** 0: `deliver_time` is a time. 1: it is the number of days after the payment. */
    deliver_type: deliver ? 1 : 0,
    deliver_time: deliver ?? pay_end_time + 48 * hour,
  }
}
