import { reactive } from 'vue'
import { noItemTask } from './taskContract'
import { useHandedOver } from '@/services/kept'
import { personal } from '@/services/personal'

/** What the screens of the workbench share while the app runs. */
export const staffState = reactive({
  /** The shop's word for commission; empty until the business centre has loaded it. */
  withdrawalName: '',
  /** The shop's word for commission, or the usual one. */
  get commissionWord() {
    return this.withdrawalName || '佣金'
  },
})

/** The task for goods that was opened last. */
export const itemTaskInfo = personal('itemTaskInfo', noItemTask)

/** The task that this screen was opened for. */
export const useItemTask = () => useHandedOver('itemTaskInfo', noItemTask, itemTaskInfo.get)

const noTeamMember = { salesman_id: 0, salesman_name: '', headimg: '', parent_salesman_name: '' }

/** The salesman whose tasks the next screen shows. */
export const linSalesmanInfo = personal('lin_salesman_info', noTeamMember)

/** The salesman whose tasks this screen shows. It keeps its own copy and removes the stored one. */
export const useHandedSalesman = () =>
  useHandedOver('lin_salesman_info', noTeamMember, () => {
    const salesman = linSalesmanInfo.get()
    linSalesmanInfo.remove()
    // Without a salesman, the tasks are the user's own. The screen keeps that, too.
    return salesman ?? noTeamMember
  })
