/** Differences from the default: title "B2B商城", a title bar, and a page that scrolls. */
export interface ScreenWindow {
  /** May be empty. A screen can set its own later. */
  title?: string
  /** Part of the bottom navigation. */
  tab?: boolean
  /** Without a back button. */
  noBack?: boolean
  /** The screen draws its own top bar. */
  customBar?: boolean
  /** Can be pulled down to refresh. */
  pullDown?: boolean
  /** Only areas inside the screen scroll. */
  noScroll?: boolean
  /** Shrinks to stay above the on-screen keyboard. */
  keyboardResize?: boolean
}

export const displayName = 'Velmaro医药软件'
/**
 * The table has this text a second time, as the title of the entry screen. The two are separate
 * strings, so changing one doesn't change the other. An entry without `title` differs from one
 * with the title '': `??` would replace only the missing one by a default, while `||` would
 * replace both.
 */
export const defaultTitle = 'B2B商城'
/**
 * The same address also stands first in `tabRoutes` and is a key of `routeTable`. If the screen
 * moves, all three have to change together, as each is a string of its own.
 */
export const entryRoute = '/pages/index/index/index'

/** In the order of the bottom navigation. */
export const tabRoutes = [
  '/pages/index/index/index',
  '/pages/goods/category/category',
  '/pages/goods/cart/cart',
  '/pages/member/index/index',
] as const

/** Milliseconds until a request, upload or download counts as lost. */
export const networkTimeout = 60_000

/** All screens by address. */
export const routeTable = {
  // pages
  '/pages/index/index/index': { title: 'B2B商城', tab: true, customBar: true, pullDown: true },
  '/pages/goods/cart/cart': { title: '购物车', tab: true },
  '/pages/goods/category/category': { title: '商品分类', tab: true, noScroll: true },
  '/pages/goods/detail/detail': { title: '' },
  '/pages/goods/list/list': { title: '' },
  '/pages/member/index/index': { title: '客户中心', tab: true, pullDown: true },
  '/pages/order/list/list': {},

  // promotionpages
  '/promotionpages/combo/detail/detail': {},
  '/promotionpages/combo/payment/payment': {},
  '/promotionpages/topics/list/list': {},
  '/promotionpages/topics/detail/detail': {},
  '/promotionpages/topics/goods_detail/goods_detail': {},
  '/promotionpages/topics/payment/payment': {},
  '/promotionpages/seckill/list/list': {},
  '/promotionpages/seckill/detail/detail': {},
  '/promotionpages/seckill/payment/payment': {},
  '/promotionpages/wholesale/list/list': {},
  '/promotionpages/pintuan/list/list': {},
  '/promotionpages/pintuan/detail/detail': {},
  '/promotionpages/pintuan/my_spell/my_spell': {},
  '/promotionpages/pintuan/share/share': {},
  '/promotionpages/pintuan/payment/payment': {},
  '/promotionpages/pintuan/order/order': {},
  '/promotionpages/bargain/list/list': {},
  '/promotionpages/bargain/detail/detail': {},
  '/promotionpages/bargain/launch/launch': {},
  '/promotionpages/bargain/my_bargain/my_bargain': {},
  '/promotionpages/bargain/payment/payment': {},
  '/promotionpages/groupbuy/list/list': {},
  '/promotionpages/groupbuy/detail/detail': {},
  '/promotionpages/groupbuy/payment/payment': {},
  '/promotionpages/huangou/list/list': {},
  '/promotionpages/huangou/detail/detail': {},
  '/promotionpages/huangou/payment/payment': {},
  '/promotionpages/rebate/rebate/list': { title: '拼团返利专区' },
  '/promotionpages/rebate/rebate/detail': {},
  '/promotionpages/rebate/rebate/payment': { title: '代付款订单' },
  '/promotionpages/rebate/rebate/my_rebate': { title: '我的拼团返利' },
  '/promotionpages/rebate/rebate/share': {},
  '/promotionpages/rebate/rebate/order': {},
  '/promotionpages/point/list/list': {},
  '/promotionpages/point/list/goods_list': {},
  '/promotionpages/point/detail/detail': {},
  '/promotionpages/point/payment/payment': {},
  '/promotionpages/point/order_list/order_list': {},
  '/promotionpages/point/result/result': {},
  '/promotionpages/presale/list/list': {},
  '/promotionpages/presale/detail/detail': {},
  '/promotionpages/presale/payment/payment': {},
  '/promotionpages/presale/order_list/order_list': {},
  '/promotionpages/presale/order_detail/order_detail': { title: '订单详情' },
  '/promotionpages/bale/detail/detail': { title: '打包一口价' },
  '/promotionpages/bale/payment/payment': {},

  // otherpages
  '/otherpages/web/web': {},
  '/otherpages/hongbao/index/index': { title: '裂变红包' },
  '/otherpages/hongbao/list/list': {},
  '/otherpages/hongbao/my_hongbao/my_hongbao': {},
  '/otherpages/hongbao/poster/poster': { title: '瓜分红包海报' },
  '/otherpages/blindBox/list/list': { title: '盲盒' },
  '/otherpages/blindBox/goods_list/goods_list': { title: '全部商品' },
  '/otherpages/blindBox/fillAddress/fillAddress': { title: '填写收货信息' },
  '/otherpages/blindBox/index/index': { title: '拆盲盒' },
  '/otherpages/blindBox/my_box/my_box': { title: '我的盲盒活动' },
  '/otherpages/blindBox/my_prize/my_prize': { title: '我的奖品' },
  '/otherpages/diy/diy/diy': { customBar: true, noScroll: true },
  '/otherpages/index/storelist/storelist': { title: '门店列表' },
  '/otherpages/index/storedetail/storedetail': { title: '门店详情', customBar: true, noScroll: true },
  '/otherpages/member/modify_face/modify_face': {},
  '/otherpages/member/multiaccount/index': { title: '关联账户列表' },
  '/otherpages/member/account/account': {},
  '/otherpages/member/account_edit/account_edit': {},
  '/otherpages/member/apply_withdrawal/apply_withdrawal': {},
  '/otherpages/member/balance/balance': {},
  '/otherpages/member/balance_detail/balance_detail': {},
  '/otherpages/member/collection/collection': {},
  '/otherpages/member/coupon/coupon': { noScroll: true },
  '/otherpages/member/footprint/footprint': {},
  '/otherpages/member/level/level': {},
  '/otherpages/member/card/card': {},
  '/otherpages/member/card_buy/card_buy': {},
  '/otherpages/member/card_agreement/card_agreement': {},
  '/otherpages/member/level/level_growth_rules': {},
  '/otherpages/member/point/point': {},
  '/otherpages/member/point_detail/point_detail': {},
  '/otherpages/member/signin/signin': {},
  '/otherpages/member/withdrawal/withdrawal': {},
  '/otherpages/member/withdrawal_detail/withdrawal_detail': {},
  '/otherpages/member/address/address': {},
  '/otherpages/member/address_edit/address_edit': {},
  '/otherpages/member/pay_password/pay_password': {},
  '/otherpages/member/cancellation/cancellation': {},
  '/otherpages/member/assets/assets': {},
  '/otherpages/member/cancelstatus/cancelstatus': {},
  '/otherpages/member/cancelsuccess/cancelsuccess': {},
  '/otherpages/member/cancelrefuse/cancelrefuse': {},
  '/otherpages/member/info/info': { title: '个人资料' },
  '/otherpages/member/info_edit/info_edit': {},
  '/otherpages/member/invoiceList/invoiceList': { title: '发票列表' },
  '/otherpages/login/find/find': { title: '' },
  '/otherpages/goods/coupon/coupon': {},
  '/otherpages/goods/coupon_receive/coupon_receive': {},
  '/otherpages/goods/evaluate/evaluate': {},
  '/otherpages/goods/search/search': {},
  '/otherpages/help/list/list': {},
  '/otherpages/help/detail/detail': {},
  '/otherpages/notice/list/list': {},
  '/otherpages/notice/detail/detail': {},
  '/otherpages/verification/index/index': {},
  '/otherpages/verification/list/list': {},
  '/otherpages/verification/detail/detail': {},
  '/otherpages/recharge/list/list': {},
  '/otherpages/recharge/order_list/order_list': {},
  '/otherpages/fenxiao/index/index': {},
  '/otherpages/fenxiao/apply/apply': {},
  '/otherpages/fenxiao/order/order': {},
  '/otherpages/fenxiao/relation/relation': {},
  '/otherpages/fenxiao/order_detail/order_detail': {},
  '/otherpages/fenxiao/team/team': {},
  '/otherpages/fenxiao/municipal/municipal': { title: '市代理客户' },
  '/otherpages/fenxiao/withdraw_apply/withdraw_apply': {},
  '/otherpages/fenxiao/withdraw_list/withdraw_list': {},
  '/otherpages/fenxiao/promote_code/promote_code': {},
  '/otherpages/fenxiao/level/level': {},
  '/otherpages/fenxiao/goods_list/goods_list': {},
  '/otherpages/fenxiao/follow/follow': {},
  '/otherpages/fenxiao/bill/bill': {},
  '/otherpages/game/cards/cards': {},
  '/otherpages/game/turntable/turntable': {},
  '/otherpages/game/smash_eggs/smash_eggs': {},
  '/otherpages/game/record/record': {},
  '/otherpages/store_notes/note_list/note_list': { noScroll: true },
  '/otherpages/store_notes/note_detail/note_detail': {},
  '/otherpages/chat/room/room': { keyboardResize: true },
  '/otherpages/webview/webview': {},
  '/otherpages/member/invite_friends/invite_friends': {},
  '/otherpages/pay/index/index': {},
  '/otherpages/pay/wx_pay/wx_pay': {},
  '/otherpages/pay/result/result': {},
  '/otherpages/storeclose/storeclose/storeclose': { noBack: true },
  '/otherpages/order/logistics/logistics': {},
  '/otherpages/order/evaluate/evaluate': {},
  '/otherpages/order/refund/refund': {},
  '/otherpages/order/refund_detail/refund_detail': {},
  '/otherpages/order/activist/activist': { title: '退款' },
  '/otherpages/login/login/login': { title: '登录' },
  '/otherpages/login/register/register': { title: '注册' },
  '/otherpages/liveList/liveList': { title: '直播列表', customBar: true },
  '/otherpages/selectMember/selectMember': { title: '选择客户' },

  // tosubcontract
  '/tosubcontract/generation/detail/detail': { title: '代客支付订单', pullDown: true },
  '/tosubcontract/app-update/app-update': {},
  '/tosubcontract/salControl/index/index': { title: '控销专区', noScroll: true },
  '/tosubcontract/salControl/list/index': { title: '控销商品', noScroll: true },
  '/tosubcontract/membersalControl/index/index': { title: '控销专区', noScroll: true },
  '/tosubcontract/membersalControl/menberprderlist/list': { title: '控销订单', noScroll: true },
  '/tosubcontract/membersalControl/list/index': { title: '客户组', noScroll: true },
  '/tosubcontract/membersalControl/userlist/index': { title: '客户管理', noScroll: true },
  '/tosubcontract/membersalControl/team/team': { title: '客户新增', noScroll: true },
  '/tosubcontract/privacy/index/index': { title: '隐私政策' },
  '/tosubcontract/registration/index/index': { title: '用户协议' },
  '/tosubcontract/aboutus/index/index': { title: '关于我们', noScroll: true },
  '/tosubcontract/modify_face/modify_face': { title: '资质上传', noScroll: true },
  '/tosubcontract/modify_face_fenxiao/modify_face_fenxiao': { title: '证件上传', noScroll: true },
  '/tosubcontract/valet/team/team': { title: '代客绑定', customBar: true, noScroll: true },
  '/tosubcontract/varieties/list/list': { title: '品种信息', noScroll: true },
  '/tosubcontract/history/history': { title: '签到记录', noScroll: true },
  '/tosubcontract/customerorder/list/list': { title: '客户订单', noScroll: true },
  '/tosubcontract/huangou/list/list': { title: '换购商品', noScroll: true },
  '/tosubcontract/newdiscount/list/list': { title: '限时折扣', noScroll: true },
  '/tosubcontract/invoicelist/team/team': { title: '发票列表', noScroll: true },
  '/tosubcontract/salesstatistics/team/team': { title: '销售统计', noScroll: true },
  '/tosubcontract/combinedPackage/combinedPackage': { title: '组合套餐' },

  // subcontractingPages
  '/subcontractingPages/qrcodeInvitation/qrcodeInvitation': { customBar: true },
  '/subcontractingPages/qualificationUpload/qualificationUpload': { title: '资质上传' },
  '/subcontractingPages/qualificationAudit/qualificationAudit': { title: '资质审核' },
  '/subcontractingPages/business/business': { title: '业务中心', customBar: true, noScroll: true },
  '/subcontractingPages/businessList/businessList': { customBar: true },
  '/subcontractingPages/businessList/q_businessList': { title: '' },
  '/subcontractingPages/statistics/statistics': { customBar: true },
  '/subcontractingPages/businessList/cart': { title: '他的购物车' },
  '/subcontractingPages/businessMyTask/businessMyTask': { customBar: true, noScroll: true },
  '/subcontractingPages/mydata/mydata': { customBar: true, noScroll: true },
  '/subcontractingPages/commission/commission': { title: '提成详情' },
  '/subcontractingPages/mydataList/mydataList': { customBar: true, noScroll: true },
  '/subcontractingPages/orderDetails/orderDetails': { title: '下单详情' },
  '/subcontractingPages/customerVisits/customerVisits': { title: '客户访问量' },
  '/subcontractingPages/echarts/echarts': { title: '数据概况' },
  '/subcontractingPages/cashOut/cashOut': { title: '提现' },
  '/subcontractingPages/cashOut/cashMoney': { title: '提现' },
  '/subcontractingPages/cashOut/brokerage': { title: '提现' },
  '/subcontractingPages/cashOut/list': { title: '提现明细' },
  '/subcontractingPages/cashOut/statistics': { title: '提现统计' },
  '/subcontractingPages/awardList/awardList': { title: '奖励明细' },
  '/subcontractingPages/cashOut/reward': { title: '提现' },
  '/subcontractingPages/order/order': { title: '销售订单' },
  '/subcontractingPages/order/q_order': { title: '销售订单' },
  '/subcontractingPages/region/region': { title: '区域分布', pullDown: true },
  '/subcontractingPages/businessMyTask/q_businessMyTask': { title: '任务情况' },
  '/subcontractingPages/businessMyTask/monthlySales': { title: '月度销售详情' },
  '/subcontractingPages/businessMyTask/singleItemTask': { title: '单品任务详情' },
  '/subcontractingPages/businessMyTask/monthlyCustomerTask': { title: '月度客户拓展详情' },
  '/subcontractingPages/businessMyTask/itemTask': { title: '单品任务' },
  '/subcontractingPages/stockout/stockout': { title: '缺货登记' },
  '/subcontractingPages/orderDatdDetail/orderDatdDetail': { customBar: true },
  '/subcontractingPages/businessMyTask/q_businessMyTaskDetails': { title: '任务情况' },

  // highseasPage
  '/highseasPage/highseasMain/highseasMain': { title: '公海客户' },
  '/highseasPage/highseasMain/components/v-user-list': { title: '客户组件' },
  '/highseasPage/writeInfo/writeInfo': { title: '填写拜访信息' },
  '/highseasPage/userReservation/userReservation': { title: '客户预约记录' },
  '/highseasPage/myUserReservationInfo/myUserReservationInfo': { title: '预约客户' },

  // customComponents
  '/customComponents/index/index': { title: '组件分包占用' },

  // copyPage
  '/copyPage/order/payment/payment': {},
  '/copyPage/order/detail/detail': { pullDown: true },
  '/copyPage/order/detail_local_delivery/detail_local_delivery': {},
  '/copyPage/order/detail_pickup/detail_pickup': {},
  '/copyPage/order/detail_virtual/detail_virtual': {},
  '/copyPage/order/detail_point/detail_point': {},

  // controlSales
  '/controlSales/goodsPage/index': { title: '控销专区' },
} satisfies Record<string, ScreenWindow>

/**
 * The union of the addresses that are written in the table, so a misspelt address is a type error
 * wherever a `Route` is expected. This depends on `satisfies`: it checks every entry against
 * `ScreenWindow` but keeps the exact keys. Had the table been annotated as `Record<string,
 * ScreenWindow>`, this type would be plain `string`. The leading slash belongs to the address:
 * '/pages/goods/list/list' is a `Route`, 'pages/goods/list/list' isn't.
 */
export type Route = keyof typeof routeTable

/**
 * Turns a string from outside, such as the address in a link, into a `Route` that `windowOf`
 * accepts. The whole string has to equal a key, including upper and lower case, so a query must be
 * cut off first: '/pages/goods/list/list' gives true, '/pages/goods/list/list?id=1' and '' give
 * false. `Object.hasOwn` looks at the table's own keys, whereas `in` would also find inherited
 * names such as 'constructor' and report them as screens.
 */
export const isRoute = (address: string): address is Route => Object.hasOwn(routeTable, address)

/**
 * The declared return type matters: the entries have different shapes, and many have no `title` at
 * all, so their exact types wouldn't allow reading `title` or `tab` from whichever one comes back.
 * As `ScreenWindow`, each property can be read and may be undefined. For '/pages/order/list/list'
 * the result is {}, so every default applies; for '/pages/goods/list/list' the title is ''. The
 * parameter type rules out unknown addresses, so a plain string has to pass `isRoute` first. The
 * result is the table's own object, not a copy: writing to it would change the entry for all later
 * callers.
 */
export const windowOf = (route: Route): ScreenWindow => routeTable[route]
