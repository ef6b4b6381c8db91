/** Part of every goods record: what the customer may do with the item. */
export interface SaleControlRight {
  /** May see the price and buy. */
  view_price?: boolean | number
  is_member_by?: boolean | number
  /** Shown instead of the price or the buy button. */
  not_buy_msg?: string
  /** When set, buying opens a prompt for qualifications with this title and text. */
  popup_type?: boolean | number | string
  popup_title?: string
  popup_desc?: string
}
