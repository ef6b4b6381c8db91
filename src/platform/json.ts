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

/**
 * Reads a record from outside by example. Each field gets the type it has in `usual`, and the usual value when it is
 * missing or malformed. In a list, the first item of `usual` is the example for all items.
 */
export function readRecord<Value extends object>(given: unknown, usual: Required<Value>): Required<Value> {
  const fields = isRecord(given) ? given : {}
  const read = Object.entries(usual).map(([name, example]) => [name, readField(fields[name], example)])
  // Each field now has the type of its example, which the compiler can't see.
  return Object.fromEntries(read) as Required<Value>
}

/** Reads a list of records by the example of one. What isn't a record is left out. */
export const readRecords = <Item extends object>(given: unknown, usual: Required<Item>): Required<Item>[] =>
  Array.isArray(given) ? given.filter(isRecord).map((item) => readRecord(item, usual)) : []

function readField(given: unknown, example: unknown): unknown {
  if (Array.isArray(example)) return isRecord(example[0]) ? readRecords(given, example[0]) : []
  if (isRecord(example)) return readRecord(given, example)
  // The shop and its page editor write switches as 1, "1" or true.
  if (typeof example === 'boolean')
    return given === undefined ? example : given === 'true' || Number(given) > 0
  const text = typeof given === 'number' ? String(given) : given
  if (typeof text !== 'string') return example
  if (typeof example !== 'number') return text
  return text.trim() && Number.isFinite(Number(text)) ? Number(text) : example
}
