/** Features that a build has or not. */
export const ctrl = {
  /** Refunds for several lines of an order at once. */
  YJTK: false,
  /** The customer pool in the business centre. */
  GHKH: true,
  /** Pictures that prove a payment outside the app. */
  ZFPZ: true,
}
