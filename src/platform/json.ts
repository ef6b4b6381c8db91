export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Parses JSON from outside; absent when it is malformed. */
export function readJson(text: unknown): unknown {
  if (typeof text !== 'string') return undefined
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/**
 * Reads a record from outside by example. Each field gets the type it has in `usual`, and the usual value when it is
 * missing or malformed. In a list, the first item of `usual` is the example for all items. An empty `usual` accepts any
 * fields.
 */
export function readRecord<Value extends object>(given: unknown, usual: Required<Value>): Required<Value> {
  const fields = isRecord(given) ? given : {}
  const read = Object.entries(usual).map(([name, example]) => [name, readAs(fields[name], example)])
  // Each field now has the type of its example, which the compiler can't see.
  return (read.length ? Object.fromEntries(read) : fields) as Required<Value>
}

/** Reads a list of records by the example of one. What isn't a record is left out. */
export const readRecords = <Item extends object>(given: unknown, usual: Required<Item>): Required<Item>[] =>
  Array.isArray(given) ? given.filter(isRecord).map((item) => readRecord(item, usual)) : []

/** Reads a value of any type by example. */
export function readAs(given: unknown, example: unknown): unknown {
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
