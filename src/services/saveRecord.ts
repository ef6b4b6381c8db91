import type { Endpoint, Reply } from './endpoint'
import { everyRow } from './everyRow'
import { request } from './request'
import { sendOnce } from './sendOnce'

type Saving<Fields extends object> = Endpoint<Fields, undefined, object>

/**
 * Saves what the user has entered in a form: as a new record of a list, or in the one with this `id`. After a lost answer the list
 * tells whether it is there.
 */
export const saveRecord = <Fields extends object, Row extends { id: number }>(
  id: number,
  add: Saving<Fields>,
  edit: Saving<Fields & { id: number | string }>,
  list: (page: { page: number; page_size: number }) => Promise<Reply<{ list: Row[] }>>,
) =>
  sendOnce((fields: Fields) => (id ? request(edit, { ...fields, id }) : request(add, fields)), {
    ask: () => everyRow(list),
    isDone: (rows = [], fields) =>
      rows.some((row) => {
        const saved: Record<string, unknown> = { ...row }
        // Instead of 0 the shop may have its own: a customer's first address is the default one.
        const isSaved = ([name, value]: [string, unknown]) => value === 0 || saved[name] === value
        return (!id || row.id === id) && Object.entries(fields).every(isSaved)
      }),
  })
