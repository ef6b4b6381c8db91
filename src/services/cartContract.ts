import { asSent } from '../platform/json.ts'
import { endpoint, typed } from './endpoint.ts'

/** A row of the cart, with what the whole app needs of it. A combination package has a `bl_id` and no `sku_id`. */
export type CartEntry = typeof noCartEntry & { bl_id?: number }
const noCartEntry = { cart_id: 0, sku_id: 0, num: 0 }

export const cartCount = endpoint('/api/cart/count', { strict: true, data: 0 })
/** The goods in the cart, without packages. */
export const cartLists = endpoint('/api/cart/lists', { data: [noCartEntry] })

/** All rows of the cart, including packages. The cart's own screens read more of the same answer. */
export const cartRows = endpoint('/api/cart/goodslists', {
  fields: typed<{ keywords: string }>(),
  data: [{ ...noCartEntry, goods_id: 0 }],
  extra: { bundling: [{ ...noCartEntry, bl_id: 0 }] },
})

/** How many of a goods item the cart holds. */
export const cartGoodsNum = endpoint('/api/cart/goodsnum', {
  fields: typed<{ goods_id: number }>(),
  data: 0,
})

/**
 * `data` above 0 means that it was done, see `isDone`. In a refusal, `data` may be the quantity that can still be bought; 0 if
 * there is none.
 */
export const addToCart = endpoint('/api/cart/add', {
  fields: typed<{ sku_id: number; num: number; actionType?: 'add' }>(),
  data: asSent,
})
export const editCartLine = endpoint('/api/cart/edit', {
  fields: typed<{ cart_id: number; num: number; sku_id?: number; actionType?: 'edit' }>(),
  data: asSent,
})
/** Removes lines and packages; the ids are joined by ",". */
export const deleteCartLines = endpoint('/api/cart/delete', {
  fields: typed<{ cart_id: string }>(),
  data: asSent,
})
/** Sets how many of a package the cart holds; 0 removes it. `data` may say why the shop refuses. */
export const editBundling = endpoint('/api/Cart/editBundling', {
  fields: typed<{ id: number; num: number }>(),
  data: asSent,
})

/** Whether the cart has taken the change. */
export const isDone = ({ code, data }: { code: number; data?: typeof asSent }) =>
  code >= 0 && Number(data) > 0
