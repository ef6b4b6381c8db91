import { reactive } from 'vue'
import { noItemTask } from './taskContract'
import { useHandedOver } from '@/services/kept'
import { personal } from '@/services/personal'

/** What the screens of the workbench share while the app runs. */
export const staffState = reactive({
  /** The shop's word for commission; empty until the business centre has it. */
  withdrawalName: '',
  /** The same, or the usual word. */
  get commissionWord() {
    return this.withdrawalName || '佣金'
  },
})

/** The task for goods that was opened last. */
export const itemTaskInfo = personal('itemTaskInfo', noItemTask)

/** The one that this screen was opened for. */
export const useItemTask = () => useHandedOver('itemTaskInfo', noItemTask, itemTaskInfo.get)

const noTeamMember = { salesman_id: 0, salesman_name: '', headimg: '', parent_salesman_name: '' }

/** The salesman whose tasks the next screen shows. */
export const linSalesmanInfo = personal('lin_salesman_info', noTeamMember)

/** The same in the screen that takes it out. */
export const useHandedSalesman = () =>
  useHandedOver('lin_salesman_info', noTeamMember, () => {
    const salesman = linSalesmanInfo.get()
    linSalesmanInfo.remove()
    // Also that it is the user himself.
    return salesman ?? noTeamMember
  })
