import { reactive, ref } from 'vue'
import { usePersistentLoad } from '@/ui/states/usePersistentLoad'
import { noCustomerType, noSalesman, type CustomerType } from '@/features/account/contract'
import { readRecord, readRecords } from '@/platform/json'
import { storage } from '@/platform/storage'
import { request } from '@/services/request'
import { keepInviter } from '@/features/account/inviter'
import { chosenSuperior, emptyForm } from './registration'

/** The form, prefilled with the inviter, and the types of business to choose from. */
export function useRegistrationForm(scene?: string) {
  const formData = reactive(emptyForm())

  const usertype = ref<CustomerType[]>([])
  usePersistentLoad(async () => {
    const reply = await request('/api/register/labellist').catch(() => undefined)
    if (!Array.isArray(reply?.data?.list)) return false
    usertype.value = readRecords(reply.data.list, noCustomerType)
    return true
  })

  /** An inviting salesman is preselected; an inviting customer fills in the invitation code. */
  async function inviteVerify() {
    if (scene) keepInviter(scene)
    const salesman_id = storage.get('invite_id')
    if (!salesman_id) {
      formData.invitation_code = storage.get('source_member') ?? ''
      return
    }
    storage.remove('source_member')
    const reply = await request('/staff/api/Salesman/infoById', { salesman_id }).catch(() => undefined)
    // The user may have chosen someone meanwhile.
    if (formData.superior.inputfenxiao_name) return
    formData.superior = chosenSuperior(readRecord(reply?.data, noSalesman))
  }
  void inviteVerify()

  function handleGetRegions(regions: { label: string; value: number | string }[]) {
    const [province, city, district] = regions
    formData.region = {
      province_id: province?.value,
      city_id: city?.value ?? '',
      district_id: district?.value ?? '',
      full_address: regions.map(({ label }) => label).join('-'),
    }
  }

  return { formData, usertype, handleGetRegions }
}
