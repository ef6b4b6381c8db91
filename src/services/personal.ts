import { removeStored, stored } from '@/platform/storage'

/** What removes a personal value: a change of the login, or of the salesman's customer. */
export type Ending = 'login' | 'customer'

/** The keys of personal values. They are stored, as a value may have to go while the code that uses it isn't loaded. */
const storedKeys = stored('personal', { login: [''], customer: [''] })

/** A native shell stores `authInfo` and `unbound` of an outside account by itself, so their keys are here from the start. */
const personalKeys = () => storedKeys.get() ?? { login: ['authInfo', 'unbound'], customer: [] }

/** A value on the phone that belongs to the user. Each of the `endings` removes it. */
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
