export interface CartRow {
  cart_id: number
  sku_id: number
  num: number
}

export interface CartEndpoints {
  '/api/cart/count': { data: number }
  '/api/cart/lists': { data: CartRow[] }
}
