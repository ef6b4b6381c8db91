/*
 * Answers requests for note groups, pages of notes, single notes and likes. The notes are
 * constants, while the likes belong to the shop of the call, so like counts are looked up for each
 * answer.
 */
import {
  isNoteLiked,
  likeNote,
  noteDetail,
  noteGroups,
  notesPage,
  unlikeNote,
} from '../../src/features/notes/contract.ts'
import { mainSku } from '../catalogue/catalogue.ts'
import { recordOf } from '../goods/records.ts'
import { viewerOf } from '../goods/viewer.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { groups, notes } from './notes.ts'

/**
 * Ids may come as text, hence the conversion. As an unknown id is refused here, no like can be
 * stored for a note that doesn't exist.
 */
function noteFor({ fields }: Pick<Call<{ note_id: number | string }>, 'fields'>) {
  const note = notes.find(({ note_id }) => note_id === Number(fields.note_id))
  if (!note) throw new Refusal('笔记不存在')
  return note
}

export const noteRoutes = [
  on(noteGroups, () => ok(groups)),

  on(notesPage, ({ fields, shop, visitor }) => {
    const chosen = fields.goods_id_arr?.split(',').map(Number)
    // 0 lets every group through, as the ids start at 1.
    const group_id = Number(fields.group_id ?? 0)
    const found = notes.filter(
      ({ note_id, group }) => (!chosen || chosen.includes(note_id)) && (!group_id || group === group_id),
    )
    const { list, ...counts } = pageOf(found, fields)
    // The goods are dropped, since only the detail turns them into records. Without a visitor,
    // `is_dianzan` is 0.
    return ok({
      ...counts,
      list: list.map(({ goods: _, ...note }) => ({
        ...note,
        dianzan_num: shop.likes.countOf(note.note_id),
        is_dianzan: shop.likes.has(visitor?.member_id, note.note_id) ? 1 : 0,
      })),
    })
  }),

  on(noteDetail, (call) => {
    const { goods, ...note } = noteFor(call)
    const goods_list = goods.map((each) => recordOf(mainSku(each), viewerOf(call)))
    return ok({ ...note, dianzan_num: call.shop.likes.countOf(note.note_id), goods_list })
  }),

  on(isNoteLiked, ({ fields, member, shop }) =>
    ok(shop.likes.has(member().member_id, Number(fields.note_id)) ? 1 : 0),
  ),
  on(likeNote, (call) => ok(call.shop.likes.add(call.member().member_id, noteFor(call).note_id) ? 1 : 0)),
  on(unlikeNote, (call) =>
    ok(call.shop.likes.remove(call.member().member_id, noteFor(call).note_id) ? 1 : 0),
  ),
]
