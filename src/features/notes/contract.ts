import { noNoteGroup } from '../../assumed.ts'
import { optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

/** An article by the shop's staff. */
export type StoreNote = typeof noNote
const noNote = {
  note_id: 0,
  /** "goods_item" introduces a goods item; anything else is a word from the shopkeeper. */
  note_type: '',
  note_title: '',
  note_abstract: '',
  /** 1: published. */
  status: 0,
  /** 0 one picture, 1 several. */
  cover_type: 0,
  /** Paths, separated by commas. */
  cover_img: '',
  /** Labels, separated by commas. */
  goods_highlights: '',
  /** In seconds. A note without `upload_time` has the date of its creation. */
  create_time: 0,
  upload_time: 0,
  is_show_release_time: 0,
  is_show_read_num: 0,
  /** The readers shown are the sum of both. */
  initial_read_num: 0,
  read_num: 0,
  is_show_dianzan_num: 0,
  /** The likes shown are also the sum of both. */
  initial_dianzan_num: 0,
  dianzan_num: 0,
  /** 1: this member likes it. Only in lists. */
  is_dianzan: 0,
}

export const notesPage = endpoint('/notes/api/notes/lists', {
  /** `goods_id_arr` has the ids of chosen notes. */
  fields: typed<PageFields & { group_id?: number; goods_id_arr?: string }>(),
  data: pageOf(noNote),
})

export type NoteDetail = typeof noNoteDetail
const noNoteDetail = {
  ...noNote,
  /** HTML. */
  note_content: '',
  /** The goods it is about. Pictures are paths joined by ",". */
  goods_list: [{ sku_id: 0, goods_image: '', goods_name: '', price: '' }],
}
export const noteDetail = endpoint('/notes/api/notes/detail', {
  strict: true,
  needs: true,
  fields: typed<{ note_id: string }>(),
  data: optional(noNoteDetail),
})

export const noteGroups = endpoint('/notes/api/notes/group', {
  strict: true,
  data: [noNoteGroup],
  unsure: ['group_name'],
})

/** `data` 1: the member likes the note. */
export const isNoteLiked = endpoint('/notes/api/record/isDianzan', {
  strict: true,
  fields: typed<{ note_id: string }>(),
  data: 0,
})

/** `data` above 0: done. */
const like = {
  strict: true,
  fields: typed<{ note_id: number }>(),
  data: 0,
}
export const likeNote = endpoint('/notes/api/record/add', like)
export const unlikeNote = endpoint('/notes/api/record/delete', like)
