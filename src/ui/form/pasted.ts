import { isMobile } from './formValidator'

/** These functions find what a field needs in a text that may be pasted, with spaces and words around it. */

/** Some keyboards type full-width digits: "１３８". */
const plain = (text: string) => text.normalize('NFKC')

export const digitsIn = (text: string) => plain(text).replace(/\D/g, '')

/** A mobile number, as in "+86 138-0000-0101"; absent when there are too many digits. */
export function mobileNumber(text: string): string | undefined {
  const digits = digitsIn(text).replace(/^(00)?86/, '')
  return digits.length > 11 ? undefined : digits
}

/** The search word for a person: the mobile number if the text contains nothing else, otherwise the text as it is. */
export function nameOrMobile(text: string): string {
  const number = mobileNumber(text) ?? ''
  return isMobile(number) && !/\p{L}/u.test(text) ? number : text
}

/** An SMS code. In a whole message it is the first number of the usual length. */
export function codeIn(text: string, length = 6): string {
  const numbers = plain(text).match(/\d+/g) ?? []
  const code = numbers.find((number) => number.length >= 4 && number.length <= length) ?? numbers.join('')
  // iPhones sometimes fill in a code twice.
  return code.replace(/^(\d{4,})\1$/, '$1').slice(0, length)
}

/** An amount of money, as in "￥1,250.50". A comma or full stop that separates no thousands is a decimal point: "12,50". */
export function amountOfMoney(text: string): string {
  const amount = plain(text)
    .replace(/^[^\d.。]+/, '')
    .replace(/,(?=\d{3}(\D|$))/g, '')
    .replace(/[,。]/g, '.')
    .replace(/[^\d.]/g, '')
  return /\d*(\.\d{0,2})?/.exec(amount)?.[0] ?? ''
}

/** A code of letters and digits, as in "邀请码：A1B2C3，快来注册". */
export const letterCode = (text: string): string =>
  (/[a-z-]*\d[\w-]*/i.exec(plain(text)) ?? /[\w-]+/.exec(plain(text)))?.[0] ?? ''
