import { groupbuyScreen } from '../groupbuy/goodsScreen'

/** The screen of a group-buy at a second address. */
export const getfreeScreen: typeof groupbuyScreen = {
  ...groupbuyScreen,
  route: '/promotionpages/huangou/detail/detail',
  ids: { getfree_id: 'id' },
  returnIds: ['getfree_id'],
  sharedIds: ['getfree_id'],
  load: ({ getfree_id }) => groupbuyScreen.load({ groupbuy_id: getfree_id }),
  attributesRow: true,
}
