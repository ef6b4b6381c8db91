/*
 * Opens several screens without a login and follows the button to the login screen. What counts is
 * the `back` address handed over there, since it decides where the visitor returns to, including
 * the query of the address.
 */
import { h, type Component } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { endLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import Upload from '../subcontractingPages/qualificationUpload/qualificationUpload.vue'
import CustomerOrders from './customerorder/list/list.vue'
import History from './history/history.vue'
import Invoices from './invoicelist/team/team.vue'
import ZoneTeam from './membersalControl/team/team.vue'
import Valet from './valet/team/team.vue'

// The third entry is the address to return to where it differs from the one opened: the customer
// orders lead back to the general order list with the same status.
test.each<[string, Component, string?]>([
  ['/subcontractingPages/qualificationUpload/qualificationUpload', Upload],
  ['/tosubcontract/history/history', History],
  ['/tosubcontract/invoicelist/team/team', Invoices],
  ['/tosubcontract/membersalControl/team/team?id=3', ZoneTeam],
  ['/tosubcontract/valet/team/team', Valet],
  [
    '/tosubcontract/customerorder/list/list?status=waitpay',
    CustomerOrders,
    '/pages/order/list/list?status=waitpay',
  ],
])('a visitor on %s gets to the login, and from there back to it', async (address, view, back = address) => {
  const { addonIsExit } = appState
  appState.addonIsExit = { fenxiao: 1 }
  onTestFinished(() => void (appState.addonIsExit = addonIsExit))
  // Ending the login inside setup makes sure that it is over before the view itself is created.
  const setup = () => {
    endLogin()
    return () => h(view)
  }
  const { tap } = openScreen({ setup }, address, {})
  await tap('去登录')
  // The address is encoded because it can carry a query of its own, whose ? and = would otherwise
  // mix with those of the login address.
  await expect.poll(() => topScreen.value.query.back).toBe(encodeURIComponent(back))
})
