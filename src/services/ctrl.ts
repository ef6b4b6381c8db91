/** Features that differ between installations of the app. */
export const ctrl = {
  /** One-key refund in the order lists. */
  YJTK: false,
  /** The customer pool in the salesman's business centre. */
  GHKH: true,
  /** Payment vouchers for orders that are not paid online. */
  ZFPZ: true,
  ZHTC: true,
  TQZF: true,
} as const
