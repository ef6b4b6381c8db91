/** The amount after a digit was typed, without leading zeros. */
export const withDigit = (amount: string, digit: number) => `${Number(amount) ? amount : ''}${digit}`
