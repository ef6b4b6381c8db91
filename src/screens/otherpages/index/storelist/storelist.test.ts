/*
 * Opens the list of stores with a known place and a chosen store, and checks the order of the rows
 * and what a tap on them does. The chosen store and the place live outside the screen, so `open`
 * sets both before opening and clears them after the test.
 */
import { expect, onTestFinished, test } from 'vitest'
import { chooseStore, chosenStore } from '@/features/stores/chosenStore'
import { noStore } from '@/features/stores/contract'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import StoreList from './storelist.vue'

const address = '/otherpages/index/storelist/storelist'
const place = { latitude: 30.25, longitude: 120.19 }
const list = [
  {
    store_id: 2,
    store_name: '城北提货点',
    distance: 0.57,
    full_address: '浙江省-杭州市',
    address: '示例大道 88 号',
  },
  { store_id: 3, store_name: '滨江提货点', distance: 4.5 },
]

function open() {
  localStorage.setItem('location', JSON.stringify(place))
  // The distance of 9 must not appear in the list, which is measured from the present place.
  chooseStore({ ...noStore, store_id: 1, store_name: '西湖提货点', distance: 9 })
  onTestFinished(() => {
    localStorage.removeItem('location')
    chosenStore.remove()
  })
  return openScreen(StoreList, address, { 'store/page': { list } })
}

// The chosen store has no distance: it was measured at the time of the choice, perhaps far from here.
test('a customer reads how far the stores are from here, below the chosen one', async () => {
  const { text, sentTo } = open()
  // Anchored at the start, so the chosen store must come first, directly followed by the heading
  // of the nearby ones, with no distance between.
  await expect
    .poll(text)
    .toMatch(/^西湖提货点附近门店城北提货点距离570m浙江省-杭州市示例大道88号滨江提货点距离4.5km/)
  expect(sentTo('store/page')[0]).toMatchObject({ latitude: '30.25', longitude: '120.19' })
})

test('a tap on a store chooses it, and its arrow only shows it', async () => {
  const { page, tap, shows } = open()
  await tap('查看门店：滨江提货点')
  expect(formatAddress(topScreen.value)).toContain('/otherpages/index/storedetail/storedetail?store_id=3')
  // Looking at store 3 must leave the choice at 1. Only the tap on its text further down changes
  // that.
  expect(chosenStore.get()?.store_id).toBe(1)
  await shows('滨江提货点')
  // The chosen store has a text of this kind too, so the last one is taken: store 3 ends the list.
  const names = [...page.querySelectorAll<HTMLElement>('.store-row__text')]
  names.at(-1)?.click()
  await expect.poll(() => chosenStore.get()?.store_id).toBe(3)
  await expect.poll(() => topScreen.value.path).toBe('/pages/index/index/index')
})

test('a customer who hasn’t chosen a store yet only sees those near here', async () => {
  // Clears a choice that might be left over, so the list has to begin with its heading.
  chosenStore.remove()
  const { text } = openScreen(StoreList, address, { 'store/page': { list } })
  await expect.poll(text).toMatch(/^附近门店城北提货点/)
})

test('a tap on the chosen store shows its page', async () => {
  const { page, shows } = open()
  await shows('附近门店')
  page.querySelector<HTMLElement>('.store-list__head .store-row__text')?.click()
  expect(formatAddress(topScreen.value)).toContain('/otherpages/index/storedetail/storedetail?store_id=1')
})

test('a store that was chosen on its own page heads the list when the customer comes back', async () => {
  const { text, comeBack } = open()
  await expect.poll(text).toMatch(/^西湖提货点/)
  // Stands for a choice made on another screen while this one stays open; coming back must read it
  // anew.
  chooseStore({ ...noStore, store_id: 3, store_name: '滨江提货点' })
  comeBack()
  await expect.poll(text).toMatch(/^滨江提货点/)
})
