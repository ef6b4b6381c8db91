/*
 * Opens screens with the store block and follows a store from the shop's answer to the page and
 * into `chosenStore`. The block both shows the store and records it as the customer's choice, so
 * tests remove that choice when they finish, or the next one would start with it. `openScreen`
 * answers requests by path, and `sentTo` lists what was asked.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { noticePage } from '@/features/articles/contract'
import { chooseStore, chosenStore } from '@/features/stores/chosenStore'
import { noStore } from '@/features/stores/contract'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { openScreen } from '@tests/openScreen'
import QxStoreInfo from './qx-store-info.vue'

/** Loads again whenever the screen shows. */
const Other = {
  setup() {
    useLoad(() => request(noticePage, { page: 1, page_size: 1 }))
    return () => ''
  },
}

const near = { store_id: 3, store_name: '滨江提货点', distance: 4.5, open_date: '08:30-20:00' }
const address = { full_address: '浙江省-杭州市', address: '示例街 16 号' }

// Each text is what follows the name of the store. Parts without data leave out their label too,
// and half an address is enough for the way there.
test.each([
  [
    'all its data',
    { ...near, ...address, telphone: '0571-1' },
    '距离4.5km营业中门店自提营业时间：08:30-20:00联系电话：0571-1拨打浙江省-杭州市示例街16号导航',
  ],
  ['only a name', { store_id: 3, store_name: '滨江提货点' }, '营业中门店自提'],
  [
    'only half an address',
    { ...near, address: '示例街 16 号' },
    '距离4.5km营业中门店自提营业时间：08:30-20:00示例街16号导航',
  ],
])('a store with %s shows what is known of it', async (_, store, text) => {
  onTestFinished(chosenStore.remove)
  const { shows, page } = openScreen(() => h(QxStoreInfo, { value: {} }), '/otherpages/diy/diy/diy?name=a', {
    'store/info': store,
  })
  await shows('滨江提货点')
  // Whitespace is removed from the page, so the address appears as “示例街16号” here.
  expect(page.textContent.replace(/\s+/g, '')).toBe(`滨江提货点${text}`)
})

test('without a chosen store, the shop hears where the customer is, and names the nearest', async () => {
  // The block takes the position from storage, so no browser prompt is involved.
  localStorage.setItem('location', JSON.stringify({ latitude: 30.25, longitude: 120.19 }))
  onTestFinished(() => {
    localStorage.removeItem('location')
    chosenStore.remove()
  })
  const { shows, sentTo } = openScreen(
    () => h(QxStoreInfo, { value: {} }),
    '/otherpages/diy/diy/diy?name=a',
    {
      'store/info': near,
    },
  )
  await shows('滨江提货点')
  // Fields arrive as strings, and a `store_id` of 0 says that no store is chosen yet.
  expect(sentTo('store/info')).toMatchObject([{ latitude: '30.25', longitude: '120.19', store_id: '0' }])
  expect(chosenStore.get()?.store_id).toBe(3)
})

test('a tap on the address of a store opens the way to it', async () => {
  // Keeps a real window from opening and records the address that it would have had.
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  onTestFinished(chosenStore.remove)
  const { page, shows } = openScreen(() => h(QxStoreInfo, { value: {} }), '/otherpages/diy/diy/diy?name=a', {
    'store/info': { ...near, ...address, latitude: 30.21, longitude: 120.2 },
  })
  await shows('导航')
  page.querySelector<HTMLElement>('button.store-info__row')?.click()
  const { searchParams } = new URL(String(open.mock.calls[0]?.[0]))
  // The destination has the longitude before the latitude, the reverse of the usual order in
  // speech, and then the name.
  expect(searchParams.get('to')).toBe('120.2,30.21,滨江提货点')
})

test('a store that the customer has chosen elsewhere takes the place of the former one', async () => {
  onTestFinished(chosenStore.remove)
  const storeId = ref(3)
  // Kept in a variable because the test swaps the answer between the two requests.
  const answers = { 'store/info': near }
  const { shows, sentTo } = openScreen(
    () => h(QxStoreInfo, { value: {}, storeId: storeId.value }),
    '/otherpages/diy/diy/diy?name=a',
    answers,
  )
  // The first store must have arrived before the answer changes, or both requests could get the
  // second one.
  await shows('滨江提货点')
  answers['store/info'] = { ...near, store_id: 2, store_name: '城北提货点' }
  storeId.value = 2
  await nextTick()
  await shows('城北提货点')
  expect(sentTo('store/info').map(({ store_id }) => store_id)).toEqual(['3', '2'])
  expect(chosenStore.get()?.store_name).toBe('城北提货点')
})

test('a customer who comes back to a store’s block keeps the store that was chosen meanwhile', async () => {
  onTestFinished(chosenStore.remove)
  // `Other` shares the screen as a yardstick: it loads on every return, which shows when a reload
  // would have happened.
  const { shows, comeBack, sentTo } = openScreen(
    () => [h(QxStoreInfo, { value: {}, storeId: 3 }), h(Other)],
    '/otherpages/diy/diy/diy?name=a',
    { 'store/info': near, 'notice/page': { list: [] } },
  )
  await shows('滨江提货点')
  // Changes the customer's choice while the block still has store 3 as its prop, so a reload of
  // the block would overwrite 2 with 3.
  chooseStore({ ...noStore, store_id: 2 })
  comeBack()
  // By the time that others have loaded again, the block would have, too.
  await expect.poll(() => sentTo('notice/page').length).toBe(2)
  expect(sentTo('store/info')).toHaveLength(1)
  expect(chosenStore.get()?.store_id).toBe(2)
})
