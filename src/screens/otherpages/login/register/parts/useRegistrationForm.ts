import { computed, reactive } from 'vue'
import { customerTypes, salesmanById } from '@/features/account/contract'
import { invitingCustomer, invitingSalesman, keepInviter } from '@/features/account/inviter'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { chosenSuperior, emptyForm } from './registration'

/** The form, prefilled with the inviter, and the types of business to choose from. */
export function useRegistrationForm(scene?: string) {
  const formData = reactive(emptyForm())

  const types = useLoad(() => request(customerTypes), { form: true })
  const usertype = computed(() => types.data?.list ?? [])

  /** An inviting salesman is preselected; an inviting customer fills in the invitation code. */
  async function inviteVerify() {
    if (scene) keepInviter(scene)
    const salesman_id = invitingSalesman.get()
    if (!salesman_id) {
      formData.invitation_code = invitingCustomer.get() ?? ''
      return
    }
    invitingCustomer.remove()
    const { data } = await request(salesmanById, { salesman_id })
    // The user may have chosen someone meanwhile.
    if (data && !formData.superior.inputfenxiao_name) formData.superior = chosenSuperior(data)
  }
  void inviteVerify()

  return { formData, usertype }
}
