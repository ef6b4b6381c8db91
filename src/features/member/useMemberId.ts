import { computed } from 'vue'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { memberId } from './contract'
import { knownMember } from './memberRecord'

/**
 * The member's id, for the `source_member` of shared links; 0 for visitors and until it is known. The last known id is used until
 * the shop has answered.
 */
export function useMemberId() {
  const id = useLoad(() => request(memberId), { membersOnly: true })
  return computed(() => id.data ?? knownMember()?.member_id ?? 0)
}
