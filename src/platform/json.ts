/** Data from outside, read by example: every field gets the type of its example, and malformed ones count as missing. */

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Long numbers, such as those of bank accounts, as text: as numbers they would lose their last digits. */
const withAllDigits = (json: string) =>
  /[:[,]\s*\d{16}/.test(json)
    ? json.replace(/"[^"\\]*(?:\\.[^"\\]*)*"|[-+.\deE]+/g, (part) =>
        /^\d{16,}$/.test(part) ? `"${part}"` : part,
      )
    : json

/** Parses JSON from outside; absent when it is malformed. */
export function readJson(text: unknown): unknown {
  if (typeof text !== 'string') return undefined
  try {
    return JSON.parse(withAllDigits(text))
  } catch {
    return undefined
  }
}

/** The example of a plain value that keeps the type it was sent with: "19" doesn't become 19. */
export const asSent: string | number | boolean | undefined = undefined

/** The example of a value that is taken as it is, whatever it contains. */
export const anything: unknown = null

const optionals = new WeakSet()

/**
 * The example of a record or list whose absence means something. The returned object is marked by its identity: a spread of it
 * loses the mark.
 */
export function optional<Value extends object>(example: Value): Value | undefined {
  const copy: Value = Array.isArray(example) ? Object.assign([], example) : { ...example }
  optionals.add(copy)
  return copy
}

const singles = new WeakSet()

/** The example of a list that may also come as a single record. */
export function oneOrMore<Value extends object>(example: Value): Value[] {
  const list = [example]
  singles.add(list)
  return list
}

const partials = new WeakSet()

/** The example of a record that updates a known one: it only has the fields that were sent. May also be absent. */
export function partOf<Value extends object>(example: Value): Partial<Value> | undefined {
  const copy = { ...example }
  optionals.add(copy)
  partials.add(copy)
  return copy
}

const isPlain = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' || typeof value === 'boolean'

/** The shop and its page editor write switches as 1, "1" or true. */
const isOn = (value: unknown) => value === 'true' || Number(value) > 0

/** The shop may send a record in place of a switch that is on. */
const isFilled = (value: unknown) => !isPlain(value) && Object.keys(value ?? {}).length > 0

/**
 * Reads a value by example. A missing or malformed value is replaced by the example's. A record or list may also come as JSON
 * text. In a list, the first item is the example for all, and items unlike it are left out. An empty record or list accepts
 * anything.
 */
export const readAs = <Value>(given: unknown, example: Value): Value =>
  // It has the example's type now, which the compiler can't see.
  read(given, example) as Value

function read(given: unknown, example: unknown): unknown {
  if (example === undefined) return isPlain(given) ? given : undefined
  if (example === null) return given
  if (typeof example === 'object') return readObject(readJson(given) ?? given, example)
  if (typeof example === 'boolean') return isPlain(given) ? isOn(given) : isFilled(given) || example
  return fits(given, example) ? toTypeOf(example, given) : example
}

/** Also understands a sum that the shop writes as "1,234.50". */
export const toNumber = (value: unknown) =>
  Number(/^-?\d{1,3}(,\d{3})+(\.\d+)?$/.test(String(value)) ? String(value).replaceAll(',', '') : value)

/** Whether a value can be read by this example. */
function fits(given: unknown, example: unknown): boolean {
  if (example === undefined || example === null) return true
  if (Array.isArray(example)) return Boolean(listIn(readJson(given) ?? given))
  if (typeof example === 'object') return isRecord(readJson(given) ?? given)
  if (!isPlain(given)) return false
  if (typeof example === 'number') return String(given).trim() !== '' && Number.isFinite(toNumber(given))
  return typeof given !== 'boolean'
}

const toTypeOf = (example: unknown, given: unknown) =>
  typeof example === 'number' ? toNumber(given) : String(given)

/** Finds the list in a value. The shop writes a list with gaps as a record by position, and a page as a record with `data`. */
function listIn(given: unknown): unknown[] | undefined {
  if (Array.isArray(given)) return given
  if (isRecord(given) && Array.isArray(given.data)) return given.data
  const positions = isRecord(given) ? Object.keys(given) : []
  return positions.length && positions.every((name) => /^\d+$/.test(name))
    ? Object.values(given ?? {})
    : undefined
}

/** Ids joined by ",". They can also come as a list. */
export const joined = (ids: unknown) => String(listIn(ids) ?? ids ?? '')

function readObject(given: unknown, example: object): unknown {
  const single = singles.has(example) && isRecord(given) ? [given] : undefined
  const items = Array.isArray(example) ? (listIn(given) ?? single) : undefined
  const found = Array.isArray(example) ? items : isRecord(given)
  if (!found && optionals.has(example)) return undefined
  if (Array.isArray(example)) return readItems(items ?? [], example)
  const fields = isRecord(given) ? given : {}
  const entries = Object.entries(example).filter(([name]) => !partials.has(example) || name in fields)
  return Object.keys(example).length
    ? Object.fromEntries(entries.map(([name, field]) => [name, read(fields[name], field)]))
    : fields
}

const readItems = (items: unknown[], [example, ...rest]: unknown[]) =>
  example === undefined && !rest.length
    ? items
    : items.filter((item) => fits(item, example)).map((item) => read(item, example))
