import { endpoint } from './endpoint.ts'

export type CartRow = typeof noCartRow
export const noCartRow = { cart_id: 0, sku_id: 0, num: 0 }

export const cartCount = endpoint('/api/cart/count', { data: 0 })
export const cartLists = endpoint('/api/cart/lists', { data: [noCartRow] })
