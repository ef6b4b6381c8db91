import { ok, type Handlers } from '../protocol.ts'

/** Nothing can be put into a cart yet. */
export const cartEndpoints: Handlers = {
  '/api/cart/count': ({ member }) => {
    member()
    return ok(0)
  },
  '/api/cart/lists': () => ok([]),
}
