import { readJson, type Check } from './json'
import { storageKeys } from './storageKeys'

type StorageKey = keyof typeof storageKeys
export type Stored<Key extends StorageKey> =
  (typeof storageKeys)[Key] extends Check<infer Value> ? Value : never

/** Values that could not be stored. They are kept in memory, or nobody could log in on such a phone. */
const unsaved = new Map<StorageKey, string>()

/**
 * Values stored on the phone as JSON, by key. Malformed ones count as absent. When the storage is full or blocked,
 * values last until the app is closed.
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
      // The old value must not come back at the next start.
      storage.remove(key)
      unsaved.set(key, text)
    }
  },
  remove(key: StorageKey) {
    unsaved.delete(key)
    try {
      localStorage.removeItem(key)
    } catch {
      // Blocked storage is empty.
    }
  },
}
