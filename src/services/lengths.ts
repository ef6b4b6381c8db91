/** A length in layout units. The screen is 750 of them wide. */
export const rpx = (units: number) => `calc(${units} * var(--rpx))`

/** Converts a length from a layout: "300rpx", "50%", "12px", or a plain number of layout units. */
export const toLength = (length: string | number) =>
  /^-?[\d.]+(rpx)?$/.test(String(length)) ? rpx(parseFloat(String(length))) : String(length)
