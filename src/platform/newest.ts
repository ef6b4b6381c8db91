/**
 * Detects outdated answers. Call the returned function when a load starts; what that returns tells, once the answer is
 * there, whether no newer load has started.
 */
export function newestOnly() {
  let count = 0
  return () => {
    const mine = ++count
    return () => mine === count
  }
}
