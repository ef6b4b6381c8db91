import { isRecord } from '@/platform/json'

function copyOf(value: unknown): unknown {
  if (value === null) return {}
  if (Array.isArray(value)) return value.map(copyOf)
  if (typeof value !== 'object') return value
  return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, copyOf(field)]))
}

/** A copy down to the last nested record, for order data: the shop expects an empty record in the place of null. */
export function deepClone<Value>(value: Value): Value {
  if (typeof value !== 'object') throw new Error('obj 不是一个对象！')
  return copyOf(value) as Value
}

/** Keeps the first item for each value of a field. */
export function unique<Item>(list: readonly Item[], key: keyof Item): Item[] {
  const seen = new Set<unknown>()
  return list.filter((item) => !seen.has(item[key]) && seen.add(item[key]))
}

/** The position of a value in a list or text; -1 also when there is no list. */
export const inArray = <Value>(value: Value, list?: { indexOf: (value: Value) => number } | null): number =>
  list?.indexOf(value) ?? -1

export const numberFixed = (value: number | string, decimals = 0): string => Number(value).toFixed(decimals)

const saysNothing = (value: unknown) => value === null || value === undefined || value === ''

/** Leaves out the fields that say nothing. */
export function removeEmptyValues<Fields extends object>(fields: Fields): Partial<Fields> {
  const kept: Partial<Fields> = {}
  for (const key in fields) {
    if (!saysNothing(fields[key])) kept[key] = fields[key]
  }
  return kept
}

/** Clears a filter form: every field gets the value, except the kept ones. */
export function renameKeys<Value>(
  fields: Readonly<Record<string, Value>>,
  value: Value,
  kept: readonly string[] = [],
): Record<string, Value> {
  if (!isRecord(fields)) throw new Error('第一参数必须是一个对象')
  return Object.fromEntries(
    Object.entries(fields).map(([key, field]) => [key, kept.includes(key) ? field : value]),
  )
}
