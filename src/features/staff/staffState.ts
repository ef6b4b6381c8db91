import { defineStore } from 'pinia'
import { useHandedOver } from '@/platform/handedOver'
import { stored } from '@/platform/storage'

/** What the screens of the workbench share while the app runs. */
export const useStaffState = defineStore('staff', {
  state: () => ({
    /** The shop's word for commission; empty until the business centre has it. */
    withdrawalName: '',
  }),
  actions: {
    setWithdrawalName(value: string) {
      this.withdrawalName = value
    },
  },
})

const noTeamMember = { salesman_id: 0, salesman_name: '', headimg: '', parent_salesman_name: '' }

/** The salesman whose tasks the next screen shows. */
export const linSalesmanInfo = stored('lin_salesman_info', noTeamMember)

/** The same in the screen that takes it out. */
export const useHandedSalesman = () => useHandedOver('lin_salesman_info', noTeamMember)
