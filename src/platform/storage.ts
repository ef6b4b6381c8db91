import { readAs, readJson } from './json'

/** Values that could not be stored. They are kept in memory, or nobody could log in on such a phone. */
const unsaved = new Map<string, string>()

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : value === null ? 'null' : typeof value)

function textAt(key: string) {
  try {
    return unsaved.get(key) ?? localStorage.getItem(key)
  } catch {
    // Blocked storage is empty.
    return null
  }
}

/** The keys of all values. */
export function storedKeys() {
  try {
    return [...unsaved.keys(), ...Object.keys(localStorage)]
  } catch {
    return [...unsaved.keys()]
  }
}

export function removeStored(key: string) {
  unsaved.delete(key)
  try {
    localStorage.removeItem(key)
  } catch {
    // There is nothing to remove.
  }
}

/** A value that this tab keeps as JSON, also through a reload. */
export const keptInTab = <Value extends object>(key: string, example: Value) => ({
  get(): Value | undefined {
    try {
      const kept = readJson(sessionStorage.getItem(key))
      return kept ? readAs(kept, example) : undefined
    } catch {
      // Blocked storage is empty.
      return undefined
    }
  },
  set(value: Value) {
    try {
      sessionStorage.setItem(key, JSON.stringify(value))
    } catch {
      // Then only a reload misses it.
    }
  },
  remove() {
    try {
      sessionStorage.removeItem(key)
    } catch {
      // There is nothing to remove.
    }
  },
})

/**
 * A value stored on the phone as JSON, read by example. A malformed one counts as absent. When the storage is full or
 * blocked, it lasts until the app is closed.
 */
export function stored<Value>(key: string, example: Value) {
  return {
    get(): Value | undefined {
      const value = readJson(textAt(key))
      return kindOf(value) === kindOf(example) ? readAs(value, example) : undefined
    },
    set(value: Value) {
      const text = JSON.stringify(value)
      unsaved.delete(key)
      try {
        localStorage.setItem(key, text)
      } catch {
        // The old value must not come back at the next start.
        removeStored(key)
        unsaved.set(key, text)
      }
    },
    remove: () => removeStored(key),
  }
}

/** Whether nobody has taken up for a month what was kept until it is done. */
export const isMonthOld = ({ time }: { time: number }) => Math.abs(Date.now() - time) > 30 * 24 * 3600 * 1000

/** Whether it is of another day: who does the same now isn't trying again, but wants it once more. */
export const isHalfDayOld = ({ time }: { time: number }) => Math.abs(Date.now() - time) > 12 * 3600 * 1000
