import { useStillHere } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { fenxiaoDetail, type FenxiaoInfo } from './contract'

interface Options {
  /** The application takes the place of the screen instead of opening above it. */
  replaces?: boolean
  loaded?: (info: FenxiaoInfo) => void
}

/** The user as a distributor, on every show anew. A member without a record gets to the application. */
export function useFenxiaoInfo({ replaces, loaded }: Options = {}) {
  const ifStillHere = useStillHere()
  return useLoad(() => request(fenxiaoDetail), {
    // A refusal doesn't say that there is no record.
    succeeded: ({ code, data }) => code >= 0 || data !== undefined,
    membersOnly: true,
    loaded({ data }) {
      if (data) loaded?.(data)
      else
        ifStillHere(() =>
          redirectTo('/otherpages/fenxiao/apply/apply', {}, replaces ? 'redirectTo' : undefined),
        )
    },
  })
}
