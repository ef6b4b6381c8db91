import { pintuanCheckout } from '../pintuan/checkout'

/** A group purchase opened from a trade-up. For a different postal address, the group purchase's own checkout takes over. */
export const getfreeCheckout: typeof pintuanCheckout = {
  ...pintuanCheckout,
  delivery: { goesOnAt: '/promotionpages/pintuan/payment/payment' },
}
