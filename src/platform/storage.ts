import { readAs, readJson } from './json'
import { storageKeys } from '@/services/storageKeys'

type StorageKey = keyof typeof storageKeys
export type Stored<Key extends StorageKey> = (typeof storageKeys)[Key]

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : value === null ? 'null' : typeof value)

/** Values that could not be stored. They are kept in memory, or nobody could log in on such a phone. */
const unsaved = new Map<StorageKey, string>()

/**
 * Values stored on the phone as JSON, by key. Malformed ones count as absent. When the storage is full or blocked,
 * values last until the app is closed.
 */
export const storage = {
  get<Key extends StorageKey>(key: Key): Stored<Key> | undefined {
    try {
      const value = readJson(unsaved.get(key) ?? localStorage.getItem(key))
      const example = storageKeys[key]
      return kindOf(value) === kindOf(example) ? (readAs(value, example) as Stored<Key>) : undefined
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
