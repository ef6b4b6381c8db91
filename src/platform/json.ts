export type Check<Value> = (value: unknown) => value is Value

export const isText: Check<string> = (value) => typeof value === 'string'
export const isNumber: Check<number> = (value) => typeof value === 'number'
export const isRecord: Check<Record<string, unknown>> = (value): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** A record whose fields are taken on trust: whoever reads one must live with its absence. */
export const recordOf = <Value extends object>(): Check<Value> => isRecord as Check<unknown> as Check<Value>
export const listOf = <Item>(): Check<Item[]> => Array.isArray as Check<unknown> as Check<Item[]>

/** Reads a JSON text that came from outside; absent for anything that isn't one or is of another kind. */
export function readJson<Value>(text: unknown, check: Check<Value>): Value | undefined {
  if (typeof text !== 'string') return undefined
  try {
    const value: unknown = JSON.parse(text)
    return check(value) ? value : undefined
  } catch {
    return undefined
  }
}
