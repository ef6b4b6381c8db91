/*
 * Loads the certificates that wait for a decision and sends the salesman's verdicts. Starting a
 * decision fills `decision`, which a popup or a question then works on; confirming sends it, and
 * after success the popup closes and the list is loaded again. Fetching the scopes, passing and
 * refusing all go through the same `run`, so `busy` covers each of them up to the end of the
 * reload.
 */
import { ref } from 'vue'
import { readQualifications } from '@/features/qualifications/certificates'
import { useAction } from '@/ui/form/useAction'
import { useLoad } from '@/ui/states/useLoad'
import type { ApiResponse } from '@/services/endpoint'
import {
  noAuditQualification,
  noBusinessScope,
  type AuditQualification,
  type BusinessScopeOption,
} from '@/features/qualifications/contract'
import { showModal, showToast } from '@/platform/dialogs'
import { readRecords } from '@/platform/json'
import { answered, request } from '@/services/request'

/** The decision in progress. It holds its own record, because the list may be reloaded. */
export interface Decision {
  record: AuditQualification
  /** The scopes to choose from when passing. */
  businessScope: (BusinessScopeOption & { selected: boolean })[]
  refuse_reason: string
}

/** The certificates to audit, and the salesman's decisions. */
export function useQualificationAudit() {
  const qualificationAuditList = ref<AuditQualification[]>([])
  // Replaced whenever a decision starts, and still set after the popup has closed.
  const decision = ref<Decision>()
  /** The open popup. */
  const popup = ref<'pass' | 'refuse'>()
  /** One lock for all steps: only one decision at a time. */
  const { run, busy } = useAction((step: () => Promise<unknown>) => step())

  const { load: getQualificationAuditList, lost } = useLoad(async () => {
    const { code, data, message } = await answered(request('/api/qualification/qualificationAudit'))
    // Returns before the assignment, so a failed reload keeps the list that is already shown.
    if (code !== 0 || !Array.isArray(data)) return showToast({ title: message })
    qualificationAuditList.value = readQualifications(data, noAuditQualification)
  })

  async function finish({ code, message }: ApiResponse, done: string) {
    if (code !== 0) return showToast({ title: message })
    popup.value = undefined
    showToast({ title: done })
    // Awaited, so that the lock holds until the new list is there. Otherwise a certificate that
    // was just decided could be decided once more.
    await getQualificationAuditList()
  }

  async function qualificationAuditPass({ record, businessScope }: Decision) {
    const selected = businessScope.filter((option) => option.selected)
    // Selected scopes 2 and 3 become '2,3'. If no scope was on offer, the string is empty.
    const member_labels = selected.map(({ type_id }) => type_id).join(',')
    const reply = await request('/api/qualification/qualificationAuditPass', { member_labels, id: record.id })
    await finish(reply, '审核成功')
  }

  async function qualificationAuditReject({ record, refuse_reason }: Decision) {
    const fields = { id: record.id, refuse_reason }
    await finish(await request('/api/qualification/qualificationAuditReject', fields), '提交成功')
  }

  /** Loads the scopes to grant. Without any, a confirmation is enough. */
  async function getBusinessScopeByQualification(record: AuditQualification) {
    const { identify } = record
    const { code, data, message } = await request('/api/qualification/getBusinessScope', { identify })
    if (code !== 0 || !Array.isArray(data)) return showToast({ title: message })
    // New objects with nothing selected, so choices made during an earlier attempt don't come
    // back.
    const businessScope = readRecords(data, noBusinessScope).map((option) => ({ ...option, selected: false }))
    // Has to be set before the popup opens or the question is confirmed, because both continue
    // with this record.
    decision.value = { record, businessScope, refuse_reason: '' }
    // The question is awaited inside `run`, so the lock also holds while it is open. Declining it
    // sends nothing.
    if (businessScope.length) popup.value = 'pass'
    else if (await showModal({ title: '确认通过吗？' })) await qualificationAuditPass(decision.value)
  }

  return {
    qualificationAuditList,
    lost,
    decision,
    popup,
    busy,
    getQualificationAuditList,
    startPass: (record: AuditQualification) => run(() => getBusinessScopeByQualification(record)),
    startRefusal(record: AuditQualification) {
      // A new object with an empty reason, so the text written for one certificate doesn't show up
      // for the next.
      decision.value = { record, businessScope: [], refuse_reason: '' }
      popup.value = 'refuse'
    },
    pass: (decided: Decision) => run(() => qualificationAuditPass(decided)),
    refuse: (decided: Decision) => run(() => qualificationAuditReject(decided)),
  }
}
