/*
 * Mounts the list of recommended goods against a stubbed `fetch` that serves it in pages, and
 * polls the page until the expected cards appear. Two tests wrap the list in a small parent,
 * because further pages are loaded through its exposed `getLikeList`. Their stubs read `price`
 * anew for each request, so a changed price on the page proves that the goods were loaded again.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, useTemplateRef } from 'vue'
import { mount } from '@tests/mount'
import { openPopups } from '@tests/openPopups'
import { beginLogin, changeCustomer, endLogin } from '@/services/session'
import QxGoodsRecommend from './qx-goods-recommend.vue'

test('customers see all recommended goods but the present ones, and a salesman those for each customer', async () => {
  beginLogin('a salesman')
  onTestFinished(endLogin)
  let price = '8.00'
  vi.stubGlobal('fetch', async (_: string, { body }: { body?: string } = {}) => {
    // Pages count from 1: page 2 gives `slice(2, 4)`, the goods 3 and 4. A request without a page
    // counts as 0, and `slice(-2, 0)` is empty.
    const page = Number(new URLSearchParams(body).get('page'))
    const goods = [1, 2, 3, 4, 5].map((id) => ({
      sku_id: id * 10,
      goods_id: id,
      goods_name: `第${id}种`,
      price,
    }))
    return Response.json({ code: 0, data: { count: 5, list: goods.slice(page * 2 - 2, page * 2) } })
  })
  let more = () => Promise.resolve()
  const page = mount({
    setup() {
      const list = useTemplateRef<{ getLikeList: () => Promise<void> }>('list')
      more = async () => list.value?.getLikeList()
      return () => h(QxGoodsRecommend, { ref: 'list', size: 2, except: 3 })
    },
  })
  const names = () => [...page.querySelectorAll('h2 button')].map(({ textContent }) => textContent.trim())
  await expect.poll(names).toEqual(['第1种', '第2种'])
  // The second page brings only 第4种, since `except` leaves out the goods 3; the third brings 第5种.
  await more()
  await more()
  await expect.poll(names).toEqual(['第1种', '第2种', '第4种', '第5种'])
  price = '7.50'
  changeCustomer({ username: 'kangning', nickname: '康宁大药房' })
  await expect.poll(() => page.textContent).toContain('￥7.50')
})

test('a single recommended goods item shows, too', async () => {
  const list = [{ sku_id: 10, goods_name: '枸杞子' }]
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data: { count: 1, list } })))
  const page = mount(QxGoodsRecommend)
  await expect.poll(() => page.textContent).toContain('枸杞子')
})

test('when one of the recommended goods turns out to be sold out, all that were shown load again, and none disappear', async () => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  let price = '8.00'
  vi.stubGlobal('fetch', async (path: string, { body }: { body?: string } = {}) => {
    // Requests for anything but recommendations get an empty list, so they can't be mistaken for
    // goods.
    if (!path.includes('recommend')) return Response.json({ code: 0, data: [] })
    const page = Number(new URLSearchParams(body).get('page'))
    const list = [{ sku_id: page, goods_name: `第${page}种`, price }]
    return Response.json({ code: 0, data: { count: 3, list } })
  })
  let more = () => Promise.resolve()
  const page = mount({
    setup() {
      const list = useTemplateRef<{ getLikeList: () => Promise<void> }>('list')
      more = async () => list.value?.getLikeList()
      return () => h(QxGoodsRecommend, { ref: 'list', size: 1 })
    },
  })
  const shown = () =>
    [...page.querySelectorAll('article')].map(
      (card) => `${card.querySelector('h2')?.textContent.trim()}${card.querySelector('strong')?.textContent}`,
    )
  await expect.poll(shown).toEqual(['第1种￥8.00'])
  await more()
  await more()
  await expect.poll(shown).toEqual(['第1种￥8.00', '第2种￥8.00', '第3种￥8.00'])
  price = '7.50'
  page.querySelectorAll<HTMLElement>('.cart-button')[2]?.click()
  // The popup is imported only when it is opened, which may take longer than the usual polling
  // time.
  await expect.poll(() => openPopups().length, { timeout: 20_000 }).toBe(1)
  // Closing with `true` tells `useGoodsAddCart` that the goods are sold out, and it then calls the
  // injected refresh. All three pages must come back with the new price, not just the first.
  openPopups()[0]?.close(true)
  await expect.poll(shown).toEqual(['第1种￥7.50', '第2种￥7.50', '第3种￥7.50'])
})
