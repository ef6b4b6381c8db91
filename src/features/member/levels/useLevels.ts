/*
 * Loads the level list and the member together and keeps the index of the selected level. The
 * index is set after the first complete load; later loads leave it alone as long as it still
 * points into the list.
 */
import { ref } from 'vue'
import type { Endpoint, NoFields } from '@/services/endpoint'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { requestMember } from '../memberRecord'
import type { MemberLevel } from './contract'

/** The shop's levels or cards, and the member. The one named `offered` is selected first, or else the member's own. */
export function useLevels<Level extends MemberLevel>(
  endpoint: Endpoint<NoFields, Level[] | undefined, object>,
  offered?: string,
) {
  const curIndex = ref(0)
  let isSelected = false

  const levels = useLoad(
    async () => {
      const [list, member] = await Promise.all([request(endpoint), requestMember()])
      // Both parts are needed: if either is absent, `data` is falsy and the load doesn't count as
      // succeeded.
      const data = list.data && member.data && { levelList: list.data, userInfo: member.data }
      // A failed list passes on its own code; otherwise the member's reply decides.
      return { ...(list.code >= 0 ? member : list), data }
    },
    {
      succeeded: ({ data }) => Boolean(data),
      loaded({ data }) {
        // If a reload brings a shorter list and the index is past its end, the selection is made
        // anew.
        if (!data || (isSelected && data.levelList[curIndex.value])) return
        const { levelList, userInfo } = data
        const first =
          levelList.find(({ level_name }) => level_name === offered) ??
          levelList.find(({ level_id }) => level_id === userInfo.member_level)
        curIndex.value = first ? levelList.indexOf(first) : 0
        isSelected = true
      },
    },
  )
  return { levels, curIndex }
}
