/** Thrown by an endpoint to refuse. */
export class Refusal extends Error {
  readonly code: number
  /** What the app can still use, such as the quantity that could be bought. */
  readonly data: unknown

  constructor(message: string, code = -1, data: unknown = null) {
    super(message)
    this.code = code
    this.data = data
  }
}
