/*
 * Holds one agreement's text and fetches it on demand: the composable itself requests nothing
 * until `getAgreement` is called, and a lost or refused request leaves the earlier text standing.
 */
import { ref } from 'vue'
import type { AgreementText } from '@/contract/account'
import { request } from '@/services/api'

export type AgreementPath = '/api/register/aggrement' | '/api/register/privacy'

/** One of the platform's agreements, empty until loaded. */
export function useAgreement(endpoint: AgreementPath) {
  const agreement = ref<AgreementText>({ title: '', content: '' })

  async function getAgreement() {
    const reply = await request(endpoint).catch(() => undefined)
    if (reply?.data && reply.code >= 0) agreement.value = reply.data
  }

  return { agreement, getAgreement }
}
