import { ref } from 'vue'
import { noFirstSaleDocument } from '@/features/member/contract'
import { knownMember, requestMember } from '@/features/member/memberRecord'
import { showToast } from '@/platform/dialogs'
import { useAppState } from '@/services/appState'
import { currentLogin } from '@/services/session'
import { useCentreLoad } from './useCentreLoad'

/** The member, at first as stored on the phone. When the shop refuses him, it says why and the login ends. */
export function useMember() {
  const app = useAppState()
  const login = currentLogin()
  const firstSaleDocument = ref(noFirstSaleDocument)

  async function loadMember() {
    const reply = await requestMember()
    const { code, data, lost, message } = reply
    if (!lost && (code < 0 || !data) && login === currentLogin()) {
      showToast({ title: code < 0 ? message : '操作失败，请稍后重试' })
      app.logOut()
    }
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
