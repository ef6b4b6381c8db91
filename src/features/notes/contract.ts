import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

/** An article by the shop's staff. */
export type StoreNote = typeof noNote
export const noNote = {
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
  /** In seconds. A note without `upload_time` counts from its creation. */
  create_time: 0,
  upload_time: 0,
  is_show_release_time: 0,
  is_show_read_num: 0,
  /** The readers shown are the sum of both. */
  initial_read_num: 0,
  read_num: 0,
}

export const notesPage = endpoint('/notes/api/notes/lists', {
  /** `goods_id_arr` has the ids of chosen notes. */
  fields: typed<PageFields & { group_id?: number; goods_id_arr?: string }>(),
  data: pageOf(noNote),
})
