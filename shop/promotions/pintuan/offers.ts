import { offersFrom, type Offer } from '../../catalogue/offers/offer.ts'
import type { GroupOffer } from '../groups/offers.ts'

/**
 * `createGroups` starts groups with one member and with one too few, so `pintuan_num` must be at
 * least 2. It numbers the rebate groups after these, so a new offer shifts their ids.
 */
export const pintuans = offersFrom<Omit<GroupOffer, keyof Offer>>({
  碳酸钙D咀嚼片: [25.8, { pintuan_num: 3, buy_num: 5, is_single_buy: 1 }],
  川贝枇杷膏: [19.9, { pintuan_num: 2, buy_num: 10, is_single_buy: 1 }],
  健胃消食片: [6.5, { pintuan_num: 5, buy_num: 20, is_single_buy: 0 }],
  枸杞子: [13.8, { pintuan_num: 3, buy_num: 5, is_single_buy: 1 }],
  弹性绷带: [4.9, { pintuan_num: 3, buy_num: 10, is_single_buy: 0 }, 2],
  多种维生素矿物质片: [45, { pintuan_num: 2, buy_num: 2, is_single_buy: 1 }],
})
