import { cartCount, cartLists } from '../../src/services/cart.ts'
import { ok, on } from '../protocol.ts'

/** Nothing can be put into a cart yet. */
export const cartRoutes = [
  on(cartCount, ({ member }) => {
    member()
    return ok(0)
  }),
  on(cartLists, () => ok([])),
]
