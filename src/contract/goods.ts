/** What sales control lets the logged-in customer do with a goods item; every goods record carries one. */
export interface SaleControlRight {
  /** The customer may see the price and buy. */
  view_price?: boolean | number
  is_member_by?: boolean | number
  /** Shown in the place of the price or the buy button. */
  not_buy_msg?: string
  /** Set: buying leads to the prompt for qualifications, which shows this title and text. */
  popup_type?: boolean | number | string
  popup_title?: string
  popup_desc?: string
}
