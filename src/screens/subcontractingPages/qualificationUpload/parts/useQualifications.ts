import { ref } from 'vue'
import {
  readQualifications,
  toCertificate,
  toItem,
  withSaved,
  type QualificationItem,
} from '@/features/qualifications/certificates'
import { useLoad } from '@/ui/states/useLoad'
import { noQualificationConfig, unsavedQualification } from '@/features/qualifications/contract'
import { showModal, showToast } from '@/platform/dialogs'
import { answered, lostText, request } from '@/services/request'

/** The shop's qualifications with the customer's certificates. */
export function useQualifications() {
  const qualificationList = ref<QualificationItem[]>([])

  async function loadConfig() {
    const { code, data, message } = await answered(request('/api/qualification/getQualificationConfig'))
    if (code !== 0 || !Array.isArray(data)) return showToast({ title: message })
    qualificationList.value = readQualifications(data, noQualificationConfig).map(toItem)
  }

  async function loadSaved() {
    const { code, data } = await answered(request('/api/qualification/getMemberQualification'))
    if (code !== 0 || !Array.isArray(data)) return
    const saved = readQualifications(data, unsavedQualification)
    qualificationList.value = qualificationList.value.map((item) => withSaved(item, saved))
  }

  const { load, lost } = useLoad(async () => {
    if (!qualificationList.value.length) await loadConfig()
    await loadSaved()
  })

  const replace = (edited: QualificationItem) => {
    qualificationList.value = qualificationList.value.map((item) => (item.id === edited.id ? edited : item))
  }

  async function submit() {
    const qualifications = qualificationList.value.filter(({ image }) => image).map(toCertificate)
    const { code, message } = await request('/api/qualification/qualificationUpload', { qualifications })
    if (code !== 0) {
      return void showModal({ title: '提示', content: message || lostText, showCancel: false })
    }
    showToast({ title: '提交成功' })
    await load()
  }

  return { qualificationList, lost, load, replace, submit }
}
