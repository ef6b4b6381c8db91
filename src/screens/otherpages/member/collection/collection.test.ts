/*
 * Checks the list of followed goods: unfollowing with a refusal and a second try, the view of
 * another member's list, and a long list that must keep its length. The answers are objects or
 * functions that the tests change midway, so the same request can fail first and succeed later.
 */
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Collection from './collection.vue'

const goods = [1, 2].map((goods_id) => ({
  goods_id,
  sku_id: goods_id + 10,
  sku_name: `药品${goods_id}`,
  discount_price: `${goods_id}.50`,
  price: '9.00',
  sale_control: { view_price: 1, is_member_by: 1 },
}))

test('a customer can try again to unfollow goods after a refusal', async () => {
  // Kept in a variable because its code is changed below, between the two taps.
  const refusal = { code: -1, message: '暂时无法取消' }
  const { page, tap, sentTo } = openScreen(Collection, '/otherpages/member/collection/collection', {
    'goodscollect/page': { list: goods },
    'goodscollect/delete': refusal,
  })
  const names = () => [...page.querySelectorAll('.followed h3')].map(({ textContent }) => textContent.trim())
  await tap('取消关注 药品2')
  await expect.poll(() => notice.title).toBe('暂时无法取消')
  // A refused request must leave both goods in the list.
  expect(names()).toEqual(['药品1', '药品2'])
  refusal.code = 0
  await tap('取消关注 药品2')
  await expect.poll(names).toEqual(['药品1'])
  // The second tap has to send a request of its own; ids arrive as text.
  expect(sentTo('goodscollect/delete').map(({ goods_id }) => goods_id)).toEqual(['2', '2'])
})

test('goods that another member follows can only be looked at', async () => {
  const { page, text, sentTo } = openScreen(
    Collection,
    '/otherpages/member/collection/collection?member_id=23&disable=true',
    { 'goodscollect/page': { list: goods } },
  )
  await expect.poll(text).toMatch(/药品1￥1\.50.*药品2￥2\.50/)
  expect(topScreen.value.title).toBe('他的关注')
  expect(page.querySelectorAll('.followed button')).toHaveLength(0)
  // The member_id of the address has to reach the request, and one page is enough for two goods.
  expect(sentTo('goodscollect/page')).toEqual([expect.objectContaining({ member_id: '23' })])
})

test('after goods are unfollowed, the customer is still at the same place of a long list', async () => {
  const all = Array.from({ length: 30 }, (_, index) => ({
    goods_id: index + 1,
    sku_id: index + 1,
    sku_name: `药品${index + 1}`,
  }))
  // This promise never settles, so page 3 stays under way and can't add to the count.
  const next = new Promise<object>(() => {})
  let isBusy = false
  const { page, tap, shows } = openScreen(Collection, '/otherpages/member/collection/collection', {
    'goodscollect/page': ({ page }) => {
      if (page === '3') return next
      if (page === '2' && isBusy) return { code: -1, message: '暂时无法加载' }
      // Pages hold 8 goods: page 2 is slice(8, 16), which gives the goods 9 to 16.
      return { list: all.slice(8 * (Number(page) - 1), 8 * Number(page)) }
    },
    'goodscollect/delete': () => {
      // From the first deletion on, page 2 can't be loaded again.
      isBusy = true
      return { code: 0 }
    },
  })
  const count = () => page.querySelectorAll('.followed h3').length
  // Two full pages of 8.
  await expect.poll(count).toBe(16)
  await tap('取消关注 药品12')
  await shows('暂时无法加载')
  // 药品12 was on page 2. Although that page failed to reload, its other goods stay, so 16 becomes
  // 15 and not 8.
  expect(count()).toBe(15)
})
