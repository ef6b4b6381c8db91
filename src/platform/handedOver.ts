import { useScreen } from './screens'
import { keptForDays } from './storage'

/**
 * What the screen before this one has handed over, as `take` finds it. It stays with this screen's entry in the browser's
 * history, so that a reload has it again.
 */
export function useHandedOver<Value extends object>(
  name: string,
  example: Value,
  take: () => Value | undefined,
): Value | undefined {
  const kept = keptForDays(`${name}-${useScreen().id}`, example)
  const known = kept.get()
  if (known) return known
  const value = take()
  if (value) kept.set(value)
  return value
}
