/*
 * Opens the page of the store named in the address, with its layout given as JSON in
 * `diyview/info`. One part checks the colours of the title bar, the other that the requests ask
 * for this store and not the chosen one.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { chooseStore, chosenStore } from '@/features/stores/chosenStore'
import { noStore } from '@/features/stores/contract'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import StoreDetail from './storedetail.vue'

// Columns are the layout's settings, then the bar's background and text. A white page keeps a
// white bar even if `topNavColor` is set. A coloured one takes it, with the primary colour as
// fallback, as does a page with a picture.
test.each([
  ['plain', {}, 'rgb(255, 255, 255)', 'rgb(0, 0, 0)'],
  ['white', { bgColor: '#ffffff', topNavColor: '#d8232a' }, 'rgb(255, 255, 255)', 'rgb(0, 0, 0)'],
  ['coloured', { bgColor: '#ffe7ba', topNavColor: '#d8232a' }, 'rgb(216, 35, 42)', 'rgb(255, 255, 255)'],
  ['coloured', { bgColor: '#ffe7ba' }, 'var(--color-primary)', 'rgb(255, 255, 255)'],
  ['pictured', { bgUrl: 'upload/a.png' }, 'var(--color-primary)', 'rgb(255, 255, 255)'],
])('a %s page of a store with %j has a title that can be read', async (_, global, ground, color) => {
  const { page } = openScreen(StoreDetail, '/otherpages/index/storedetail/storedetail?store_id=3', {
    'diyview/info': { value: JSON.stringify({ global: { ...global, title: '滨江提货点' }, value: [] }) },
  })
  const bar = () => page.querySelector<HTMLElement>('.navbar')
  await expect.poll(() => bar()?.textContent).toContain('滨江提货点')
  expect([bar()?.style.backgroundColor, bar()?.style.color]).toEqual([ground, color])
})

test('the page of a store shows that store, whichever the customer has chosen', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // Store 1 is chosen while the address says 3, so a mix-up would show in the requests.
  chooseStore({ ...noStore, store_id: 1 })
  onTestFinished(chosenStore.remove)
  const { sentTo } = openScreen(StoreDetail, '/otherpages/index/storedetail/storedetail?store_id=3', {
    'diyview/info': { value: JSON.stringify({ global: {}, value: [{ controller: 'StoreInfo' }] }) },
  })
  await expect.poll(() => sentTo('store/info')).toMatchObject([{ store_id: '3' }])
  expect(sentTo('diyview/info')[0]).toMatchObject({ name: 'DIY_STORE_3' })
})
