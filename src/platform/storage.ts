import { readJson, type Check } from './json'
import { storageKeys } from './storageKeys'

export type StorageKey = keyof typeof storageKeys
export type Stored<Key extends StorageKey> =
  (typeof storageKeys)[Key] extends Check<infer Value> ? Value : never

/** What the phone had no room for. Without it nobody could log in there. */
const unsaved = new Map<StorageKey, string>()

/**
 * What the app keeps on the phone: each value as JSON under its own name. Reading never fails: a value of another
 * kind counts as absent. Writing never fails either: a full or blocked storage only forgets with the end of this run.
 */
export const storage = {
  get<Key extends StorageKey>(key: Key): Stored<Key> | undefined {
    try {
      const text = unsaved.get(key) ?? localStorage.getItem(key)
      return readJson(text, storageKeys[key] as Check<Stored<Key>>)
    } catch {
      return undefined
    }
  },
  set<Key extends StorageKey>(key: Key, value: Stored<Key>) {
    const text = JSON.stringify(value)
    unsaved.delete(key)
    try {
      localStorage.setItem(key, text)
    } catch {
      // The value before must not come back at the next start.
      storage.remove(key)
      unsaved.set(key, text)
    }
  },
  remove(key: StorageKey) {
    unsaved.delete(key)
    try {
      localStorage.removeItem(key)
    } catch {
      // A blocked storage holds nothing.
    }
  },
}
