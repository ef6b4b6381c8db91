import { removeStored, stored } from '@/platform/storage'

/** What removes a personal value: another login, or another customer whom the salesman serves. */
export type Ending = 'login' | 'customer'

/** The keys of personal values. They are kept because the code that stored one may not be loaded when it has to go. */
const storedKeys = stored('personal', { login: [''], customer: [''] })

/** Those of an outside account are stored by a native shell. */
const personalKeys = () => storedKeys.get() ?? { login: ['authInfo', 'unbound'], customer: [] }

/** A value on the phone that belongs to the user, and leaves with his login and with the customer whom he serves. */
export function personal<Value>(
  key: string,
  example: Value,
  endings: readonly Ending[] = ['login', 'customer'],
) {
  const value = stored(key, example)
  return {
    ...value,
    set(next: Value) {
      const keys = personalKeys()
      const missing = endings.filter((ending) => !keys[ending].includes(key))
      for (const ending of missing) keys[ending].push(key)
      if (missing.length) storedKeys.set(keys)
      value.set(next)
    },
  }
}

export const removePersonal = (ending: Ending) => personalKeys()[ending].forEach(removeStored)
