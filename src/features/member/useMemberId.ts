import { ref } from 'vue'
import { onShow } from '@/platform/screens'
import { isLoggedIn } from '@/services/session'
import { request } from '@/services/request'
import { memberId } from './contract'

/** The member's id, for the `source_member` of links that he shares; 0 for visitors and until it is known. */
export function useMemberId() {
  const id = ref(0)
  onShow(async () => {
    id.value = 0
    if (!isLoggedIn()) return
    const { code, data } = await request(memberId)
    if (code >= 0) id.value = data
  })
  return id
}
