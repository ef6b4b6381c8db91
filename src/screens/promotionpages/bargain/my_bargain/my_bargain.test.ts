/*
 * Goes through the tabs of the customer's own bargains and checks which ones are listed under
 * each.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import MyBargain from './my_bargain.vue'

test('a customer finds the own bargains by their state', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const bargain = (launch_id: number, status: number, sku_name: string) => ({ launch_id, status, sku_name })
  const all = [bargain(3, 0, '护腰带'), bargain(4, 1, '枸杞子'), bargain(5, 2, '热敷贴')]
  const address = '/promotionpages/bargain/my_bargain/my_bargain'
  // The answer depends on the status sent along: `all` gives everything, other values are compared
  // as text. A request without a status gets an empty list, so the screen has to send one.
  const { page, shows, tap } = openScreen(MyBargain, address, {
    'bargain/launchPage': ({ status = '' }) => ({
      list: all.filter((each) => status === 'all' || String(each.status) === status),
    }),
  })
  const names = () => [...page.querySelectorAll('article')].map(({ textContent }) => textContent)
  await shows('热敷贴')
  expect(names()).toHaveLength(3)
  await tap('砍价成功')
  // Polled, because the old rows may still be there right after the tap.
  await expect.poll(names).toEqual([expect.stringContaining('枸杞子')])
  await tap('正在砍价')
  await expect.poll(names).toEqual([expect.stringContaining('护腰带')])
})
