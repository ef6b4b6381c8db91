import { useStillHere } from '@/platform/screens'
import { leaveTo } from '@/services/navigation'
import { inquire } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { applicationStatus } from './applicationContract'
import { fenxiaoDetail, type FenxiaoInfo } from './contract'

/** For a member without a record, the shop may refuse, or answer without data. */
async function askInfo() {
  const reply = await inquire(fenxiaoDetail)
  if (reply.code >= 0 || !reply.answered || reply.data) return reply
  const application = await inquire(applicationStatus)
  // An accepted member has a record, and needs to know why it can't be shown. A member who has never applied may be refused
  // here, too.
  return !application.answered || application.data?.status === 2 ? reply : { ...reply, code: 0 }
}

/** The user as a distributor, loaded on every show. A member without a record is led to the application. */
export function useFenxiaoInfo(loaded?: (info: FenxiaoInfo) => void) {
  const ifStillHere = useStillHere()
  return useLoad(askInfo, {
    succeeded: ({ code, data }) => code >= 0 || data !== undefined,
    membersOnly: true,
    loaded({ data }) {
      if (data) loaded?.(data)
      else ifStillHere(() => leaveTo('/otherpages/fenxiao/apply/apply'))
    },
  })
}
