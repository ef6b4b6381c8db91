import { pintuanCheckout } from '../pintuan/checkout'

/** The same group purchase, opened from a trade-up. With a new address it goes on in the group purchase's own checkout. */
export const getfreeCheckout: typeof pintuanCheckout = {
  ...pintuanCheckout,
  delivery: { goesOnAt: '/promotionpages/pintuan/payment/payment' },
}
