import { storageKeys } from './storageKeys'
import { readJson, type Check } from './json'

export type StorageKey = keyof typeof storageKeys
export type Stored<Key extends StorageKey> =
  (typeof storageKeys)[Key] extends Check<infer Value> ? Value : never

/**
 * What the app keeps on the phone: each value as JSON under its own name. Reading never fails: a value of another
 * kind counts as absent. Writing never fails either: with a full or blocked storage the app goes on without it.
 */
export const storage = {
  get<Key extends StorageKey>(key: Key): Stored<Key> | undefined {
    try {
      return readJson(localStorage.getItem(key), storageKeys[key] as Check<Stored<Key>>)
    } catch {
      return undefined
    }
  },
  set<Key extends StorageKey>(key: Key, value: Stored<Key>) {
    try {
      localStorage.setItem(key, JSON.stringify(value))
    } catch {
      // The value is only missing at the next start.
    }
  },
  remove(key: StorageKey) {
    try {
      localStorage.removeItem(key)
    } catch {
      // A blocked storage holds nothing.
    }
  },
}
