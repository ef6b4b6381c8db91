import { stored } from '@/platform/storage'

/**
 * What is paid for, where it isn't an order: by its kind, or the address of its own screen. It decides where the pay result
 * leads.
 */
export type PaySource = '' | 'recharge' | 'membercard' | 'presale' | 'pointexchange' | `/${string}`

/** Kept on the phone, because the payment may lead out of the app. */
export const paySource = stored<PaySource>('paySource', '')

/** 1 once a payment was confirmed: a checkout without anything to order then stays quiet, and removes it. */
export const payFlag = stored('pay_flag', 0)
