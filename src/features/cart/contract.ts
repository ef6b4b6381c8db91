import { endpoint, typed } from '../../services/endpoint.ts'

/** How many of a goods item the cart holds. */
export const cartGoodsNum = endpoint('/api/cart/goodsnum', {
  fields: typed<{ goods_id: number }>(),
  data: 0,
})
/** `data` above 0: done. In a refusal it is the quantity that could be bought. */
export const addToCart = endpoint('/api/cart/add', {
  fields: typed<{ sku_id: number; num: number; actionType?: 'add' }>(),
  data: 0,
})
export const editCartLine = endpoint('/api/cart/edit', {
  fields: typed<{ cart_id: number; num: number; sku_id?: number; actionType?: 'edit' }>(),
  data: 0,
})
