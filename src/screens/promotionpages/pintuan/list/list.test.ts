/*
 * Compares what a tap on the same goods does in two lists when nobody is logged in: group
 * purchases ask for a login and then lead back, trade-ups open the goods at once. Both tests go
 * through tapIn and differ only in the screen and the expected end.
 */
import { expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { formatAddress, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { endLogin } from '@/services/session'
import { acceptLogin } from '@tests/acceptLogin'
import { openScreen } from '@tests/openScreen'
import TradeUps from '../../huangou/list/list.vue'
import GroupPurchases from './list.vue'

/** A visitor taps on goods in a list. */
async function tapIn(screen: Component, address: string) {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { tap, comeBack } = openScreen(screen, address, {
    'goods/page': { list: [{ pintuan_id: 7, goods_name: '枸杞子' }] },
  })
  // The login ends after the screen has opened and before it is shown again, so the tap comes from
  // a visitor on a screen that was already in use.
  endLogin()
  comeBack()
  await tap('枸杞子')
}

test('visitors have to log in for group purchases, and then get back to their list', async () => {
  const address = '/promotionpages/pintuan/list/list'
  await tapIn(GroupPurchases, address)
  expect(await acceptLogin()).toBe(address)
})

test('visitors can look at trade-up goods', async () => {
  await tapIn(TradeUps, '/promotionpages/huangou/list/list')
  await expect.poll(() => formatAddress(topScreen.value)).toContain('/detail/detail?pintuan_id=7')
})
