import { readAs, readJson } from './json'

/** Values that could not be stored. They are kept in memory, so that users can log in even on such a phone. */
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

/** A value that this tab keeps as JSON, even through a reload. */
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
      // Then the value is only missing after a reload.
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

/** Whether something that is kept until it is finished has been left alone for a month. */
export const isMonthOld = ({ time }: { time: number }) => Math.abs(Date.now() - time) > 30 * 24 * 3600 * 1000

/** Whether something is so old that a user who does the same now isn't trying again, but wants it a second time. */
export const isHalfDayOld = ({ time }: { time: number }) => Math.abs(Date.now() - time) > 12 * 3600 * 1000
