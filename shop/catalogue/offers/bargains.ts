import { offersFrom } from './offer.ts'

/** Friends cut the price down to that of the offer. With `buy_type` 0, the customer may buy before that, at the price reached. */
export const bargains = offersFrom({
  乳清蛋白粉: [59, { buy_type: 0 }],
  护腰带: [29.9, { buy_type: 0 }],
  深海鱼油软胶囊: [39, { buy_type: 1 }],
  西洋参片: [29.9, { buy_type: 0 }],
  儿童钙铁锌颗粒: [19.9, { buy_type: 0 }, 3],
  婴儿护臀膏: [9.9, { buy_type: 0 }, 0],
})
export type BargainOffer = (typeof bargains)[number]
