import { isRecord } from '@/platform/json'

function copyOf(value: unknown): unknown {
  if (value === null) return {}
  if (Array.isArray(value)) return value.map(copyOf)
  if (typeof value !== 'object') return value
  return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, copyOf(field)]))
}

/** A deep copy for order data, with {} for null, as the shop expects. */
export function deepClone<Value>(value: Value): Value {
  if (typeof value !== 'object') throw new Error('obj 不是一个对象！')
  return copyOf(value) as Value
}

/** Keeps the first item for each value of `key`. */
export function unique<Item>(list: readonly Item[], key: keyof Item): Item[] {
  const seen = new Set<unknown>()
  return list.filter((item) => !seen.has(item[key]) && seen.add(item[key]))
}

/** The index of a value in a list or text, or -1. */
export const inArray = <Value>(value: Value, list?: { indexOf: (value: Value) => number } | null): number =>
  list?.indexOf(value) ?? -1

export const numberFixed = (value: number | string, decimals = 0): string => Number(value).toFixed(decimals)

const saysNothing = (value: unknown) => value === null || value === undefined || value === ''

/** Removes fields that are null, undefined or empty. */
export function removeEmptyValues<Fields extends object>(fields: Fields): Partial<Fields> {
  const kept: Partial<Fields> = {}
  for (const key in fields) {
    if (!saysNothing(fields[key])) kept[key] = fields[key]
  }
  return kept
}

/** Resets a filter form: sets all fields to `value`, except the `kept` ones. */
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
