/*
 * Opens the block of distribution goods on a screen and checks following and unfollowing, the
 * fields it sends for each source, and the way to the login once the session has ended. Results
 * are read from the page's texts, from the requests that `sentTo` gives, and from the path of
 * `topScreen`.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { readAs } from '@/platform/json'
import { topScreen } from '@/platform/screens'
import { endLogin } from '@/services/session'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import { blockSettings } from '../settings'
import DiyFenxiaoGoodsList from './diy-fenxiao-goods-list.vue'

test('a distributor follows goods at once, and is asked before unfollowing them', async () => {
  const goods = (sku_id: number, sku_name: string) => ({ sku_id, goods_id: sku_id, sku_name })
  const { page, tap, sentTo } = openScreen(
    () => h(DiyFenxiaoGoodsList, { value: readAs({}, blockSettings.FenxiaoGoodsList) }),
    '/otherpages/diy/diy/diy?name=a',
    {
      'goods/page': { list: [goods(1, '枸杞子'), goods(2, '菊花')] },
      'goodscollect/add': { code: 0, data: 9 },
      'goodscollect/delete': { code: 0, data: 1 },
    },
  )
  // One text per item in the order of the list, so a change to the wrong item shows.
  const states = () =>
    [...page.querySelectorAll('[aria-label^=关注]')].map(({ textContent }) => textContent.trim())
  await tap('关注：菊花')
  await expect.poll(states).toEqual(['关注', '已关注'])
  await tap('关注：菊花')
  // Unfollowing waits for this answer; the state changes only after it.
  const question = await nextQuestion()
  question.answer(true)
  await expect.poll(states).toEqual(['关注', '关注'])
  // The id is the 9 that adding gave back, sent as text, and not the goods' own number 2.
  expect(sentTo('goodscollect/delete')).toMatchObject([{ collect_id: '9' }])
  await tap('更多')
  expect(topScreen.value.path).toBe('/otherpages/fenxiao/goods_list/goods_list')
})

// `goodsCount` sets the page size only in the first row: with a category or chosen goods the 4
// gives way to 0.
test.each([
  [{ goodsCount: 4 }, { page_size: '4' }],
  [
    { sources: 'category', categoryId: '3', goodsCount: 4 },
    { page_size: '0', category_id: '3' },
  ],
  [
    { sources: 'diy', goodsId: ['5', '7'], goodsCount: 4 },
    { page_size: '0', goods_id_arr: '5,7' },
  ],
])('a block of distribution goods with %j asks the shop for %j', async (settings, fields) => {
  const { sentTo } = openScreen(
    () => h(DiyFenxiaoGoodsList, { value: readAs(settings, blockSettings.FenxiaoGoodsList) }),
    '/otherpages/diy/diy/diy?name=a',
    { 'goods/page': { list: [] } },
  )
  await expect.poll(() => sentTo('goods/page')[0]).toMatchObject(fields)
})

test('a page with distribution goods takes visitors to the login, which leads back to the page', async () => {
  const setup = () => {
    // Ends the session before the block is created, so that the block finds none.
    endLogin()
    return () => h(DiyFenxiaoGoodsList, { value: readAs({}, blockSettings.FenxiaoGoodsList) })
  }
  openScreen({ setup }, '/otherpages/diy/diy/diy?name=a', {})
  await expect.poll(() => topScreen.value.path).toBe('/otherpages/login/login/login')
  // The whole address is encoded with its query; otherwise its own `?` and `=` would mix with
  // those of the login's address.
  expect(topScreen.value.query.back).toBe(encodeURIComponent('/otherpages/diy/diy/diy?name=a'))
})
