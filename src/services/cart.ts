import { asSent } from '../platform/json.ts'
import { endpoint, typed } from './endpoint.ts'

/** The customer's cart, as far as the whole app counts it and puts goods into it. */
export type CartEntry = typeof noCartEntry
const noCartEntry = { cart_id: 0, sku_id: 0, num: 0 }

export const cartCount = endpoint('/api/cart/count', { strict: true, data: 0 })
export const cartLists = endpoint('/api/cart/lists', { data: [noCartEntry] })

/** The combination packages in the cart. The cart's own screen asks for the goods as well. */
export const cartPackages = endpoint('/api/cart/goodslists', {
  fields: typed<{ keywords: string }>(),
  extra: { bundling: [{ bl_id: 0, num: 0 }] },
})

/** How many of a goods item the cart holds. */
export const cartGoodsNum = endpoint('/api/cart/goodsnum', {
  fields: typed<{ goods_id: number }>(),
  data: 0,
})

/**
 * `data` above 0: done. In a refusal it may be the quantity that could be bought; 0 when none can any more. `isDone`
 * reads it.
 */
export const addToCart = endpoint('/api/cart/add', {
  fields: typed<{ sku_id: number; num: number; actionType?: 'add' }>(),
  data: asSent,
})
export const editCartLine = endpoint('/api/cart/edit', {
  fields: typed<{ cart_id: number; num: number; sku_id?: number; actionType?: 'edit' }>(),
  data: asSent,
})

/** Whether the cart has taken the change. */
export const isDone = ({ code, data }: { code: number; data: typeof asSent }) => code >= 0 && Number(data) > 0
