import { computed, ref } from 'vue'
import { selectMemberInfo } from '@/features/goods/lists/handOver'
import { requestMember } from '@/features/member/memberRecord'
import { salesmanInfo } from '@/features/staff/contract'
import { myTeamList } from '@/features/staff/peopleContract'
import { onShow, useScreen } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import { redirectTo } from '@/services/navigation'
import { hasSpoken, inquire, request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'

const nobody = { memberId: '', memberText: '' }

interface Role {
  salesman_id: number
  /** Set for salesmen without customers, who register shortages of their own. */
  self?: typeof nobody
}

/** The customer for whom a salesman registers a shortage. */
export function useStockoutCustomer() {
  const { path: backUrl } = useScreen()
  const picked = ref(nobody)

  const role = useLoad(askRole, { succeeded: ({ data }) => data !== undefined, form: true })

  /** If an answer is missing, what is known already stays. */
  async function askRole(): Promise<Reply<Role | undefined>> {
    const [team, staff] = await Promise.all([inquire(myTeamList), request(salesmanInfo)])
    const salesman_id = staff.data?.salesman_id ?? role.data?.salesman_id
    if (salesman_id === undefined) return { ...staff, data: undefined }
    // If the shop refuses the list, the salesman has no customers either.
    if (!hasSpoken(team)) return { ...team, data: undefined }
    if (team.data?.data.length) return { ...team, data: { salesman_id } }
    const own = await requestMember()
    if (!own.data) return { ...own, data: undefined }
    const { member_id, nickname } = own.data
    return { ...own, data: { salesman_id, self: { memberId: String(member_id), memberText: nickname } } }
  }

  onShow(() => {
    const choice = selectMemberInfo.get()
    if (!choice) return
    picked.value = choice
    selectMemberInfo.remove()
  })

  function pick() {
    const { memberId, memberText } = picked.value
    redirectTo('/otherpages/selectMember/selectMember', {
      backUrl,
      // The picker reads the parameters in this spelling.
      ...(memberId && { memeber_id: memberId, memeber_text: memberText }),
      type: 'salseman',
    })
  }

  return { role, customer: computed(() => role.data?.self ?? picked.value), pick }
}
