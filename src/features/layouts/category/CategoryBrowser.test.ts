import { expect, test } from 'vitest'
import { h } from 'vue'
import { openScreen } from '../../../../tests/support/openScreen'
import CategoryBrowser from './CategoryBrowser.vue'
import { categoryLayout } from './categoryLayouts'

const branch = (category_id: number, category_name: string) => ({ category_id, category_name })
const tree = [
  { ...branch(1, '西药'), child_list: [branch(11, '感冒'), branch(12, '肠胃')] },
  { ...branch(2, '中成药'), child_list: [branch(21, '心脑'), branch(22, '妇科')] },
]

test('the chosen categories are marked, also the first ones, and show their own goods', async () => {
  const choice = { level: 2, template: 3 }
  const browser = () => h(CategoryBrowser, { ...choice, layout: categoryLayout(choice) ?? expect.fail() })
  const { page, sentTo, tap } = openScreen(browser, '/pages/goods/category/category', {
    'goodscategory/tree': tree,
    'goodssku/page': { list: [] },
  })
  const chosen = () =>
    [...page.querySelectorAll('[aria-pressed=true]')].map(({ textContent }) => textContent.trim()).join()
  const state = () => `${chosen()} ${sentTo('goodssku/page').at(-1)?.category_id}`
  await expect.poll(state).toBe('西药,全部 1')
  for (const [name, expected] of [
    ['肠胃', '西药,肠胃 12'],
    ['感冒', '西药,感冒 11'],
    ['中成药', '中成药,全部 2'],
    ['妇科', '中成药,妇科 22'],
    ['全部', '中成药,全部 2'],
  ] as const) {
    await tap(name)
    await expect.poll(state).toBe(expected)
  }
})
