import { stored } from '@/platform/storage'

/** Decides where the pay result leads: the kind of purchase, or a screen's address. Empty for ordinary orders. */
export type PaySource = '' | 'recharge' | 'membercard' | 'presale' | 'pointexchange' | `/${string}`

/** For the last payment. The phone keeps it, because the customer may leave the app to pay. */
export const paySource = stored<PaySource>('paySource', '')

/** 1 once the user has confirmed a payment. If the checkout is then empty, it shows no error and clears this flag. */
export const payFlag = stored('pay_flag', 0)
