/*
 * Opens the index page on a screen with prepared answers from the shop, and checks its tabs: their
 * names, the goods that a tap on one brings, and which one is chosen while the pages are scrolled
 * sideways. Since answers and renders come later, the expectations are polled.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { openScreen } from '@tests/openScreen'
import DiyIndexPage from './diy-index-page.vue'

const tree = [{ category_id: 1, category_name: '西药' }]

// An empty title gives the usual name “首页”. When the categories are refused, that name is used
// too, even though a title is set.
test.each([
  ['精选', tree, ['精选', '西药']],
  ['', tree, ['首页', '西药']],
  ['精选', { code: -1, message: '暂无分类' }, ['首页']],
])('with the first tab “%s” and the categories %j, the tabs are %j', async (title, categories, names) => {
  const { page } = openScreen(
    () => h(DiyIndexPage, { value: { title } }, () => '活动'),
    '/pages/index/index/index',
    { 'goodscategory/tree': categories },
  )
  const tabs = () => [...page.querySelectorAll('[role=tab]')].map(({ textContent }) => textContent.trim())
  await expect.poll(tabs).toEqual(names)
})

test('a tap on the tab of a category shows its goods', async () => {
  const { tap, shows, sentTo } = openScreen(
    () => h(DiyIndexPage, { value: { title: '精选' } }, () => '活动'),
    '/pages/index/index/index',
    {
      'goodscategory/tree': [...tree, { category_id: 2, category_name: '中成药' }],
      'goodssku/page': { count: 1, list: [{ sku_id: 7, goods_name: '枸杞子' }] },
    },
  )
  await tap('中成药')
  await shows('枸杞子')
  // One request in all: the category that wasn't tapped has not asked for its goods.
  await expect.poll(() => sentTo('goodssku/page').map(({ category_id }) => category_id)).toEqual(['2'])
})

test('the tab of the page in view is chosen, even where a phone rounds positions', async () => {
  const { page, control } = openScreen(
    () => h(DiyIndexPage, { value: { title: '精选' } }, () => '活动'),
    '/pages/index/index/index',
    { 'goodscategory/tree': tree, 'goodssku/page': { count: 0, list: [] } },
  )
  const category = await control('西药')
  const pages = page.querySelector('.diy-index-page__pages') ?? expect.fail('no pages')
  // jsdom has no layout.
  Object.defineProperty(pages, 'clientWidth', { value: 375 })
  // 374.4 of 375 is 0.998 pages, which must count as page 1 and not be cut down to 0. 0.4 is page
  // 0 again.
  for (const [scrollLeft, isChosen] of [
    [374.4, 'true'],
    [0.4, 'false'],
  ] as const) {
    // Without `configurable` the second round couldn't define the position again and would throw.
    Object.defineProperty(pages, 'scrollLeft', { value: scrollLeft, configurable: true })
    pages.dispatchEvent(new Event('scroll'))
    await expect.poll(() => category.ariaSelected).toBe(isChosen)
  }
})
