/** A length in the shop's layout units, of which the screen's width holds 750. */
export const rpx = (units: number) => `calc(${units} * var(--rpx))`

/** A length as a layout gives it: "300rpx", "50%", "12px", or a bare number of layout units. */
export const toLength = (length: string | number) =>
  /^-?[\d.]+(rpx)?$/.test(String(length)) ? rpx(parseFloat(String(length))) : String(length)
