/*
 * Switches a member's like of a note on or off. The request goes through a sender for that note's
 * id, and the note object itself is changed only once the reply counts as a success.
 */
import { openLogin } from '@/features/account/openLogin'
import { request, toastIfFailed } from '@/services/request'
import { onePer, sendOnce } from '@/services/sendOnce'
import { isLoggedIn } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { isNoteLiked, likeNote, unlikeNote, type StoreNote } from './contract'

const changeLike = onePer((note_id: number) =>
  sendOnce((isLiked: boolean) => request(isLiked ? unlikeNote : likeNote, { note_id }), {
    ask: () => request(isNoteLiked, { note_id: String(note_id) }),
    // `isLiked` is the state before the change, so the answer must differ from it: a like is done
    // at 1, an unlike at anything else.
    isDone: (liked, isLiked) => (liked === 1) !== isLiked,
  }),
)

/** Likes a note, or takes the like back. Visitors get to the login, and from there to `returnRoute`. */
export const useNoteLike = (returnRoute: string) =>
  useAction(async (note: Pick<StoreNote, 'note_id' | 'is_dianzan' | 'dianzan_num'>) => {
    if (!isLoggedIn()) return openLogin(returnRoute)
    const isLiked = note.is_dianzan === 1
    const reply = await changeLike(note.note_id)(isLiked)
    // Data of 0 or less is a failure only when the reply has no `state`; a negative code always
    // is.
    if (toastIfFailed(reply, reply.code < 0 || (reply.data <= 0 && reply.state === undefined))) return
    note.dianzan_num += isLiked ? -1 : 1
    note.is_dianzan = isLiked ? 0 : 1
  })
