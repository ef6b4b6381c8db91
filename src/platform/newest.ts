/**
 * Detects outdated answers. Call the returned function when a load starts. It returns a second one: call that when the answer is
 * there, to learn whether this is still the newest load.
 */
export function newestOnly() {
  let count = 0
  return () => {
    const mine = ++count
    return () => mine === count
  }
}
