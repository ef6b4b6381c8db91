/*
 * Describes group purchases to the screens that all kinds of groups share, with their endpoints,
 * routes, texts and faces.
 */
import { groupEndpoints } from '../groups/contract'
import { morePlaces, openPlace, type GroupKind } from '../groups/groupKind'
import { pintuan } from './pintuan'

const shownMembers = 5

/** Group purchases. */
export const pintuanKind: GroupKind = {
  endpoints: groupEndpoints('pintuan'),
  addon: ['pintuan', '商家未开启拼团'],
  idName: 'pintuan_id',
  listRoute: pintuan.listRoute,
  detailRoute: pintuan.detailRoute,
  ordersRoute: '/promotionpages/pintuan/my_spell/my_spell',
  shareRoute: '/promotionpages/pintuan/share/share',
  landingRoute: '/promotionpages/pintuan/order/order',

  noOrders: '暂无拼团订单',

  // Three members show as three faces and one open place; from five on, the first five show with
  // `morePlaces`.
  sharedFaces: ({ member_list }) => ({
    members: member_list.slice(0, shownMembers),
    places: [member_list.length < shownMembers ? openPlace : morePlaces],
  }),
  full: '还差0人成团',
  rules: 'pintuan/pintuan_playing.png',

  // One place stands for all that are missing, whatever the group's size.
  places: () => [{ ...openPlace, picture: 'default_headimg.png' }],
}
