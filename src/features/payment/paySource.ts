import { stored } from '@/platform/storage'

/** Decides where the pay result leads: the kind of purchase, or a screen's address. Empty for ordinary orders. */
export type PaySource = '' | 'recharge' | 'membercard' | 'presale' | 'pointexchange' | `/${string}`

/** For the last payment. The phone keeps it, because the customer may leave the app to pay. */
export const paySource = stored<PaySource>('paySource', '')

/** 1 once the user has confirmed a payment. A checkout that the order has emptied then shows no error, and removes this flag. */
export const payFlag = stored('pay_flag', 0)
