import { defineStore } from 'pinia'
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

/** A salesman whose tasks the next screen shows. It takes the record out. */
export const linSalesmanInfo = stored('lin_salesman_info', {
  salesman_id: 0,
  salesman_name: '',
  headimg: '',
  parent_salesman_name: '',
})
