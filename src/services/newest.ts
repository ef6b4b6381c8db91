/**
 * Lets only the newest of several overlapping loads have its say. Call it as a load begins; the function it gives
 * tells, once the answer is there, whether another load has begun since.
 */
export function newestOnly() {
  let count = 0
  return () => {
    const mine = ++count
    return () => mine === count
  }
}
