import { stored } from '@/platform/storage'

/** What is paid for, where it isn't an order. It decides where the pay result leads. */
export type PaySource = '' | 'recharge' | 'membercard' | 'presale'

/** Kept on the phone, because the payment may lead out of the app. */
export const paySource = stored<string>('paySource', '')

/** 1 once a payment was confirmed: a checkout without anything to order then stays quiet, and removes it. */
export const payFlag = stored('pay_flag', 0)
