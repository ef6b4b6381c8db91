import { isRecord } from '../src/platform/json.ts'

/** Reverses the rows of a page, as the real shop promises no order. */
const reordered = (value: unknown) =>
  isRecord(value) && 'page_count' in value && Array.isArray(value.list)
    ? { ...value, list: [...value.list].reverse() }
    : value

/** The part of an answer that the real shop is sure to send. */
export const onlySure = (answer: unknown, unsure: readonly string[] = []): unknown =>
  JSON.parse(
    JSON.stringify(answer, (name, value: unknown) => (unsure.includes(name) ? undefined : reordered(value))),
  )
