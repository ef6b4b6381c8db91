import { stored } from '@/platform/storage'

/** Where the pay result leads: by the kind of what was paid for, or by the address of a screen. Empty for ordinary orders. */
export type PaySource = '' | 'recharge' | 'membercard' | 'presale' | 'pointexchange' | `/${string}`

/** Kept on the phone, because the payment may lead out of the app. */
export const paySource = stored<PaySource>('paySource', '')

/** 1 once the user has confirmed a payment. A checkout without anything to order then shows no error, and removes this flag. */
export const payFlag = stored('pay_flag', 0)
