import { notesPage } from '../../src/features/notes/contract.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { notes } from './notes.ts'

export const noteRoutes = [
  on(notesPage, ({ fields }) => {
    const chosen = fields.goods_id_arr?.split(',').map(Number)
    return ok(pageOf(chosen ? notes.filter(({ note_id }) => chosen.includes(note_id)) : notes, fields))
  }),
]
