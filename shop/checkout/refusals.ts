import { Refusal } from '../refusal.ts'

/** Why an order can't be created. The app leads to the address book for the last two. */
const codes = { goods: 1, choice: 11, address: 10, localAddress: 12 }

export const refuseOrder = (reason: keyof typeof codes, message: string) =>
  new Refusal(message, -1, { error_code: codes[reason] })
