/*
 * Opens the team of member 7, switches to a tab and taps the one member in it. Each tab asks for a
 * different level, and it also decides where the tap leads: to the orders of a customer or to the
 * team of a distributor.
 */
import { expect, test, vi } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Municipal from './municipal.vue'

const path = '/otherpages/fenxiao/municipal/municipal'

test.each([
  ['推荐客户', '/otherpages/fenxiao/relation/relation?member_id=8'],
  ['下级分销商', `${path}?member_id=8`],
])('a member of the team, found under %s, leads to %s', async (tab, address) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { tap, sentTo, control } = openScreen(Municipal, `${path}?member_id=7`, {
    'fenxiao/subTeam': { list: [{ member_id: 8, nickname: '仁和堂药店' }] },
    'config/basics': { level: 2 },
  })
  // The first list has to be there before the tab is tapped.
  await control('仁和堂药店')
  await tap(tab)
  const level = tab === '推荐客户' ? '0' : '1'
  // The request keeps member 7 from the address, whichever tab is chosen.
  await expect.poll(() => sentTo('fenxiao/subTeam').at(-1)).toMatchObject({ member_id: '7', level })
  await tap('仁和堂药店')
  await expect.poll(() => formatAddress(topScreen.value)).toBe(address)
})
