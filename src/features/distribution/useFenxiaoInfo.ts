import { useStillHere } from '@/platform/screens'
import { leaveTo } from '@/services/navigation'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { fenxiaoDetail, type FenxiaoInfo } from './contract'

/** The user as a distributor, on every show anew. A member without a record gets to the application. */
export function useFenxiaoInfo(loaded?: (info: FenxiaoInfo) => void) {
  const ifStillHere = useStillHere()
  return useLoad(() => request(fenxiaoDetail), {
    // A refusal doesn't say that there is no record.
    succeeded: ({ code, data }) => code >= 0 || data !== undefined,
    membersOnly: true,
    loaded({ data }) {
      if (data) loaded?.(data)
      else ifStillHere(() => leaveTo('/otherpages/fenxiao/apply/apply'))
    },
  })
}
