/*
 * Opens the screen of a closed shop, lets the shop open while the user is away, and checks that
 * coming back leads home.
 */
import { expect, test } from 'vitest'
import { openScreens } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import StoreClose from './storeclose.vue'

test('a user who comes back once the shop is open again gets to the home screen', async () => {
  const answers: Record<string, object> = { 'site/status': { code: -1, message: '已打烊' } }
  const { sentTo, comeBack } = openScreen(StoreClose, '/otherpages/storeclose/storeclose/storeclose', answers)
  const open = () => openScreens.value.map(({ path }) => path)
  await expect.poll(() => sentTo('site/status').length).toBe(1)
  answers['site/status'] = { code: 0 }
  // The first answer must have been asked for by now, otherwise the screen would find the shop
  // open from the start and the return wouldn't be tested.
  comeBack()
  // The back key mustn't lead to the closed shop.
  await expect.poll(open).toEqual(['/pages/index/index/index'])
})
