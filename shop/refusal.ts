/** Thrown by an endpoint to refuse. */
export class Refusal extends Error {
  readonly code: number

  constructor(message: string, code = -1) {
    super(message)
    this.code = code
  }
}
