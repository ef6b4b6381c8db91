export type Check<Value> = (value: unknown) => value is Value

export const isText: Check<string> = (value) => typeof value === 'string'
export const isNumber: Check<number> = (value) => typeof value === 'number'
export const isRecord: Check<Record<string, unknown>> = (value): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Checks only that the value is a record: any field may be missing. */
export const recordOf = <Value extends object>(): Check<Value> => isRecord as Check<unknown> as Check<Value>
export const listOf = <Item>(): Check<Item[]> => Array.isArray as Check<unknown> as Check<Item[]>

/** Parses JSON from outside; absent when it is malformed or fails the check. */
export function readJson<Value>(text: unknown, check: Check<Value>): Value | undefined {
  if (typeof text !== 'string') return undefined
  try {
    const value: unknown = JSON.parse(text)
    return check(value) ? value : undefined
  } catch {
    return undefined
  }
}
