/*
 * Fetches the agreement at the given endpoint into a ref, but not before the caller runs
 * `getAgreement`.
 */
import { ref } from 'vue'
import { noAgreement } from '@/features/account/contract'
import { readRecord } from '@/platform/json'
import { request } from '@/services/request'

export type AgreementPath = '/api/register/aggrement' | '/api/register/privacy'

/** One of the platform's agreements, empty until loaded. */
export function useAgreement(endpoint: AgreementPath) {
  const agreement = ref(noAgreement)

  async function getAgreement() {
    // A failed request becomes undefined and, like a negative code, leaves the ref as it was.
    const reply = await request(endpoint).catch(() => undefined)
    if (reply?.data && reply.code >= 0) agreement.value = readRecord(reply.data, noAgreement)
  }

  return { agreement, getAgreement }
}
