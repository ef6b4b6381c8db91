/** The parameters of the goods list, with their default values. */
export type ListRoute = typeof noListRoute
export const noListRoute = {
  keyword: '',
  category_id: 0,
  /** Goods that this coupon type applies to. */
  coupon: 0,
  goods_id_arr: '0',
  brand_id: '',
  /** Goods of this sales-control zone. */
  controlSales_id: '',
  /** Cards have a button for the cart. */
  showCar: true,
  /** For salesmen: cards show what they earn. */
  showCommission: false,
  /** For the national agent: goods with their sales. */
  ifAllType: false,
}
