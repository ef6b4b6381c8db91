/** Features that the operator can switch on or off in a build. The shop needs no change for them. */
export const ctrl = {
  /** Refunds for several lines of an order at once. */
  YJTK: false,
  /** The customer pool in the business centre. */
  GHKH: true,
  /** Pictures that prove a payment outside the app. */
  ZFPZ: true,
}
