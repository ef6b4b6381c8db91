import type { Endpoint, Reply } from './endpoint'
import { everyRow } from './everyRow'
import { request } from './request'
import { sendOnce } from './sendOnce'

type Saving<Fields extends object> = Endpoint<Fields, undefined, object>

/**
 * Saves what the user has entered in a form: in the record with this `id`, or as a new one if `id` is 0. If the answer gets lost,
 * the list shows whether the record was saved.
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
        // In the place of 0 the shop may save a value of its own: a customer's first address always becomes the default one.
        const isSaved = ([name, value]: [string, unknown]) => value === 0 || saved[name] === value
        return (!id || row.id === id) && Object.entries(fields).every(isSaved)
      }),
  })
