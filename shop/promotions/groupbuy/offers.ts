import { offersFrom } from '../../catalogue/offers/offer.ts'

/** Goods with a special price for `buy_num` units or more. */
export const groupbuys = offersFrom({
  免洗手消毒凝胶: [9.9, { buy_num: 5 }],
  一次性医用口罩: [7.5, { buy_num: 50 }, 3000],
  复方感冒灵颗粒: [9.8, { buy_num: 20 }],
  阿莫西林胶囊: [5.9, { buy_num: 20 }],
  医用纱布块: [8.8, { buy_num: 5 }],
  热敷贴: [8.6, { buy_num: 10 }],
  丹参片: [18.8, { buy_num: 5 }, 4],
})
