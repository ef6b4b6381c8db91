import { computed, reactive } from 'vue'
import { customerTypes, salesmanById } from '@/features/account/contract'
import { invitingCustomer, invitingSalesman, useInviter } from '@/features/account/inviter'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { chosenSuperior, emptyForm, typedSuperior } from './registration'

/** The form, prefilled with the inviter, and the types of business to choose from. */
export function useRegistrationForm() {
  const formData = reactive(emptyForm())

  const types = useLoad(() => request(customerTypes), { form: true })
  const usertype = computed(() => types.data?.list ?? [])

  useInviter()
  const salesman_id = invitingSalesman.get() ?? ''
  // An inviting salesman is preselected, at first only by id, until the name has loaded. If a customer invited, that customer's
  // id is the invitation code.
  const parent_id = Number(salesman_id) || 0
  formData.superior.parent_id = parent_id
  if (salesman_id) invitingCustomer.remove()
  else formData.invitation_code = invitingCustomer.get() ?? ''

  useLoad(() => request(salesmanById, { salesman_id }), {
    form: true,
    when: () => salesman_id !== '',
    succeeded: ({ answered }) => answered,
    loaded({ data }) {
      const { superior } = formData
      // The user may have chosen someone meanwhile.
      if (superior.inputfenxiao_name || superior.parent_id !== parent_id) return
      formData.superior = data ? chosenSuperior(data) : typedSuperior()
    },
  })

  return { formData, usertype }
}
