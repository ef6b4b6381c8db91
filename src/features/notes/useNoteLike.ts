import { openLogin } from '@/features/account/openLogin'
import { refused, request } from '@/services/request'
import { isLoggedIn } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { likeNote, unlikeNote, type StoreNote } from './contract'

/** Likes a note, or takes the like back. Visitors get to the login, and from there to `returnRoute`. */
export const useNoteLike = (returnRoute: string) =>
  useAction(async (note: Pick<StoreNote, 'note_id' | 'is_dianzan' | 'dianzan_num'>) => {
    if (!isLoggedIn()) return openLogin(returnRoute)
    const isLiked = note.is_dianzan === 1
    const reply = await request(isLiked ? unlikeNote : likeNote, { note_id: note.note_id })
    if (refused(reply, reply.code < 0 || reply.data <= 0)) return
    note.dianzan_num += isLiked ? -1 : 1
    note.is_dianzan = isLiked ? 0 : 1
  })
