/*
 * Checks what happens between a tap on a goods item and its popup when answers are late, refused
 * or empty. `openShop` holds back each answer until the test releases it, so the tests decide the
 * order in which replies arrive. `openingSku` outlives a test, and a tap on the item it names is
 * ignored, so each test must see its last request answered.
 */
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { mount } from '@tests/mount'
import { noGoods } from '@/features/goods/contract'
import { readAs } from '@/platform/json'
import { notice } from '@/platform/dialogs/dialogs'
import { parseAddress, relaunch, topScreen } from '@/platform/screens'
import { renewToken } from '@/services/session'
import { openPopups } from '@tests/openPopups'
import { openCategorySku } from './openCategorySku'
import QuickGoodsCard from './QuickGoodsCard.vue'

/** A shop that answers about a goods item once the test lets it. */
function openShop() {
  relaunch(parseAddress('/pages/goods/category/category'))
  // Without a login, `openCategorySku` would open the login screen and request nothing.
  renewToken('token')
  // By the id of the goods. A new request for the same goods replaces the former entry.
  const answers = new Map<string | null, (answer: object) => void>()
  vi.stubGlobal('fetch', (path: string, { body }: { body?: string }) => {
    // Other requests stay pending forever, so they can't affect what is tested.
    if (!path.includes('getInfoForCategory')) return new Promise(() => undefined)
    const sku_id = new URLSearchParams(body).get('sku_id')
    return new Promise<Response>((resolve) => {
      answers.set(sku_id, (answer) => resolve(Response.json(answer)))
    })
  })
  // Waits until the request has been made, as a tap doesn't send it at once.
  const answer = async (sku_id: string, reply: object) =>
    (await vi.waitUntil(() => answers.get(sku_id)))(reply)
  return { answer, accept: (sku_id: string) => answer(sku_id, { code: 0, data: { sku_id } }) }
}
const opened = () => openPopups().map(({ props }) => props)

test('of two goods items that were tapped, the last one opens', async () => {
  const { accept } = openShop()
  const first = openCategorySku(1)
  void openCategorySku(2)
  // The answer for 1 arrives while 2 is the newest tap, so it is dropped without a popup.
  await accept('1')
  await first
  expect(opened()).toEqual([])
  await accept('2')
  await expect.poll(opened).toMatchObject([{ goods: { sku_id: 2 } }])
})

test('goods that were refused can be tapped again, and only the tapped card waits for them', async () => {
  const { answer, accept } = openShop()
  const sale_control = { view_price: 1, is_member_by: 1 }
  const cards = [1, 2].map((sku_id) => readAs({ sku_id, sale_control }, noGoods))
  const page = mount({ render: () => cards.map((goods) => h(QuickGoodsCard, { goods })) })
  const choices = () => [...page.querySelectorAll<HTMLElement>('[aria-label^="选规格"]')]
  // Both cards are compared, because the busy state comes from one shared id and must show only on
  // the card that has it.
  const waits = () => choices().map(({ ariaBusy }) => ariaBusy)
  choices()[0]?.click()
  await expect.poll(waits).toEqual(['true', 'false'])
  // A refusal must clear that id as well, or the second tap on the same card would be ignored.
  await answer('1', { code: -1, message: '商品正在更新' })
  await expect.poll(waits).toEqual(['false', 'false'])
  choices()[0]?.click()
  await accept('1')
  await expect.poll(opened).toMatchObject([{ goods: { sku_id: 1 } }])
})

test('a double tap opens one popup', async () => {
  const { accept } = openShop()
  // The second call finds its own id already on the way and returns at once, so one answer settles
  // both.
  const taps = [openCategorySku(1), openCategorySku(1)]
  await accept('1')
  await Promise.all(taps)
  await expect.poll(opened).toHaveLength(1)
})

test('goods that the shop no longer has lead to the home screen', async () => {
  const { answer } = openShop()
  const done = openCategorySku(1)
  // An empty list in place of a record means that there are no such goods. `prepareSku` then
  // yields nothing, and the entry screen opens.
  await answer('1', { code: 0, data: [] })
  await done
  expect(topScreen.value.path).toBe('/pages/index/index/index')
  expect(opened()).toEqual([])
})

test('a customer who has tapped on other goods reads no refusal of the first', async () => {
  const { answer, accept } = openShop()
  const first = openCategorySku(1)
  void openCategorySku(2)
  await answer('1', { code: -1, message: '首个商品已下架' })
  await first
  // The check for the newest tap comes before the one for failure, which would show the toast.
  expect(notice.title).not.toBe('首个商品已下架')
  await accept('2')
  await expect.poll(opened).toMatchObject([{ goods: { sku_id: 2 } }])
})
