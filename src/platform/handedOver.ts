import { readAs, readJson } from './json'
import { useScreen } from './screens'
import { stored } from './storage'

/**
 * What the screen before this one has handed over under a key of the phone's storage, from where it is taken out. It
 * stays with this screen's entry in the browser's history, so that a reload finds it again.
 */
export function useHandedOver<Value extends object>(key: string, example: Value): Value | undefined {
  const place = `${key}-${useScreen().id}`
  try {
    const kept = readJson(sessionStorage.getItem(place))
    if (kept) return readAs(kept, example)
  } catch {
    // Blocked storage is empty.
  }
  const handedOver = stored(key, example)
  const value = handedOver.get()
  handedOver.remove()
  try {
    if (value) sessionStorage.setItem(place, JSON.stringify(value))
  } catch {
    // Then only a reload misses it.
  }
  return value
}
