/** Milliseconds until a request, upload or download counts as lost. */
export const networkTimeout = 60_000
