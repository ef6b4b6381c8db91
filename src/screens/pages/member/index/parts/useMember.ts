import { ref } from 'vue'
import { noFirstSaleDocument } from '@/features/member/contract'
import { knownMember, requestMember } from '@/features/member/memberRecord'
import { toastIfFailed } from '@/services/request'
import { currentCustomer, endLogin } from '@/services/session'
import { useCentreLoad } from './useCentreLoad'

/**
 * The member, at first as stored on the phone. If the shop has no such member, the login ends. After any other refusal, the
 * stored data stay, and the reason shows.
 */
export function useMember() {
  const user = currentCustomer()
  const firstSaleDocument = ref(noFirstSaleDocument)

  async function loadMember() {
    const reply = await requestMember()
    const { code, data, answered } = reply
    if (!answered || user !== currentCustomer()) return reply
    if (code < 0 && knownMember()) toastIfFailed(reply)
    else if (toastIfFailed(reply, code >= 0 && !data)) endLogin()
    return reply
  }

  const member = useCentreLoad(loadMember, {
    succeeded: ({ code, data }) => code >= 0 && Boolean(data),
    loaded({ qualifications_url }) {
      firstSaleDocument.value = qualifications_url
    },
  })
  member.data = knownMember()

  return { member, firstSaleDocument }
}
