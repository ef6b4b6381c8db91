/*
 * Types into the search box and follows what the screen offers: hot words while the box is empty,
 * suggestions once it has letters, and the list of goods after a search. Earlier searches are kept
 * in `localStorage` under "search", so the tests remove that entry to keep out of each other's
 * way.
 */
import { expect, onTestFinished, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Search from './search.vue'

test('suggestions are for the letters in the box, and a tap on one searches for it', async () => {
  onTestFinished(() => localStorage.removeItem('search'))
  const answers: Record<string, object> = {
    'goods/defaultSearchWords': { words: '感冒灵' },
    'goods/hotSearchWords': { words: '口罩,体温计' },
    searchGoodsByKeyWord: { list: [{ goods_name: '阿莫西林胶囊', manufactor: '维康制药' }] },
  }
  const { enter, shows, text, tap } = openScreen(Search, '/otherpages/goods/search/search', answers)
  await shows('热门搜索口罩体温计')
  await enter('商品名称', '阿')
  await shows('阿莫西林胶囊--维康制药')
  expect(text()).not.toContain('热门搜索')
  await enter('商品名称', '')
  await shows('热门搜索')
  // A promise that never settles keeps the shop silent, so the suggestions for "阿" must be gone
  // without the help of a new answer.
  answers.searchGoodsByKeyWord = new Promise<object>(() => undefined)
  await enter('商品名称', '布')
  expect(text()).not.toContain('阿莫西林胶囊')
  answers.searchGoodsByKeyWord = {
    list: ['布洛芬片', '布洛芬缓释胶囊'].map((goods_name) => ({ goods_name })),
  }
  // The request for "布" is still open here; the answer for the longer word has to be shown all the
  // same.
  await enter('商品名称', '布洛')
  // These goods come without a `manufactor`, so nothing follows the dashes.
  await tap('布洛芬缓释胶囊--')
  expect(topScreen.value).toMatchObject({
    path: '/pages/goods/list/list',
    query: { keyword: '布洛芬缓释胶囊' },
  })
})

test('an empty search is for the words that the shop suggests, and isn’t remembered', async () => {
  onTestFinished(() => localStorage.removeItem('search'))
  localStorage.removeItem('search')
  const { enter, tap, control, comeBack, text } = openScreen(Search, '/otherpages/goods/search/search', {
    'goods/defaultSearchWords': { words: '感冒灵' },
  })
  const field = await control('商品名称')
  await expect.poll(() => field.getAttribute('placeholder')).toBe('感冒灵')
  // The user can type at once.
  expect(document.activeElement).toBe(field)
  // A single space counts as an empty search, so the words in the placeholder are searched for
  // instead.
  await enter('商品名称', ' ')
  await tap('搜索')
  expect(topScreen.value.query).toEqual({ keyword: '感冒灵' })
  // The history is read again when the screen is shown, so a remembered word would appear now.
  comeBack()
  expect(text()).not.toContain('历史搜索')
})
