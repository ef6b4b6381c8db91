import { readAs, readJson } from './json'
import { useScreen } from './screens'

/**
 * What the screen before this one has handed over, as `take` finds it. It stays with this screen's entry in the browser's
 * history, so that a reload has it again.
 */
export function useHandedOver<Value extends object>(
  name: string,
  example: Value,
  take: () => Value | undefined,
): Value | undefined {
  const key = `${name}-${useScreen().id}`
  try {
    const kept = readJson(sessionStorage.getItem(key))
    if (kept) return readAs(kept, example)
  } catch {
    // Blocked storage is empty.
  }
  const value = take()
  try {
    if (value) sessionStorage.setItem(key, JSON.stringify(value))
  } catch {
    // Then only a reload misses it.
  }
  return value
}
