import type { Reply } from './endpoint'

const page_size = 10

/**
 * All rows of a list, for what may stand on any of its pages; undefined when the shop doesn't tell. A list ends with a page
 * that isn't full, or that brings nothing new.
 */
export async function everyRow<Row extends object>(
  ask: (page: { page: number; page_size: number }) => Promise<Reply<{ list: Row[] }>>,
) {
  const rows = new Map<string, Row>()
  for (let page = 1; ; page++) {
    const { code, data } = await ask({ page, page_size })
    if (code < 0) return undefined
    const known = rows.size
    for (const row of data.list) rows.set(JSON.stringify(row), row)
    if (data.list.length !== page_size || rows.size === known) return [...rows.values()]
  }
}
