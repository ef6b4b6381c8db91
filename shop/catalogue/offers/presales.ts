import { periodOf, offersFrom, type Offer, type OfferLine } from './offer.ts'

/** Goods that are booked with a deposit before there are any. The lines have the deposit as their price. */
export interface PresaleOffer extends Offer {
  /** What a deposit counts for against the price, as its multiple. */
  worth: number
  /** The most units for a customer. */
  presale_num: number
  /** The deposit isn't given back. */
  is_deposit_back: 0 | 1
  /** When the rest can be paid, in hours from the end of the presale. */
  rest: { from: number; to: number }
  /** How many days after the rest was paid the goods are sent; on a certain day without it. */
  deliver?: number
}

const table = offersFrom<Omit<PresaleOffer, keyof Offer>>({
  流感抗原检测试剂: [
    20,
    { worth: 1.5, presale_num: 10, is_deposit_back: 0, rest: { from: 0, to: 72 }, deliver: 7 },
  ],
  // The rest can be paid at once, for those who want to see that.
  智能分药盒: [10, { worth: 1, presale_num: 5, is_deposit_back: 1, rest: { from: -97, to: 48 }, deliver: 3 }],
  春季新采菊花: [15, { worth: 1.2, presale_num: 20, is_deposit_back: 0, rest: { from: 24, to: 96 } }],
})

/** Presales go by the ids of their goods. */
export const presales: PresaleOffer[] = table.map((offer) => ({ ...offer, id: offer.goods.goods_id }))

/** What the deposit of a unit counts for, in cents. */
export const worthOf = ({ worth }: PresaleOffer, { price }: OfferLine) => Math.round(price * worth)

const hour = 3600

/** When the rest is paid, and when the goods are sent, for who books now. Times are in seconds. */
export function scheduleOf(offer: PresaleOffer, now: number) {
  const { end } = periodOf(offer, now)
  const pay_end_time = end + offer.rest.to * hour
  const { deliver } = offer
  return {
    pay_start_time: end + offer.rest.from * hour,
    pay_end_time,
    /** 0: `deliver_time` is a time, otherwise the days after the payment. */
    deliver_type: deliver ? 1 : 0,
    deliver_time: deliver ?? pay_end_time + 48 * hour,
  }
}
