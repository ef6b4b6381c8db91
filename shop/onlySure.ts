import { isRecord } from '../src/platform/json.ts'

/** The rows of a page in another order, as nobody has promised one. */
const reordered = (value: unknown) =>
  isRecord(value) && 'page_count' in value && Array.isArray(value.list)
    ? { ...value, list: [...value.list].reverse() }
    : value

/** What of an answer the real shop is sure to send. */
export const onlySure = (answer: unknown, unsure: readonly string[] = []): unknown =>
  JSON.parse(
    JSON.stringify(answer, (name, value: unknown) => (unsure.includes(name) ? undefined : reordered(value))),
  )
