/** Part of every goods record: what the customer may do with the item. */
export type SaleControlRight = typeof noSaleControl
export const noSaleControl = {
  /** May see the price and buy. */
  view_price: false,
  is_member_by: false,
  /** Shown instead of the price or the buy button. */
  not_buy_msg: '',
  /** When set, buying opens a prompt for qualifications with this title and text. */
  popup_type: false,
  popup_title: '',
  popup_desc: '',
}
