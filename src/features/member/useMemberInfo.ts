import { useLoad } from '@/ui/states/useLoad'
import { requestMember } from './memberRecord'

/** The member, for a screen that shows or changes the member's data. Loads on every show. */
export const useMemberInfo = () =>
  useLoad(requestMember, {
    succeeded: ({ data }) => Boolean(data),
    membersOnly: true,
    stays: () => true,
  })
