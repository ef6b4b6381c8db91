/*
 * Checks that shelves load independently: one is empty while the other is refused, and a retry
 * repairs the latter. The stubbed shop answers by the category id in the request's body.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { categoryTree } from '@/features/goods/categoryContract'
import { readAs } from '@/platform/json'
import { openScreens, parseAddress, relaunch } from '@/platform/screens'
import CategoryShelves from './CategoryShelves.vue'

test('each shelf has the state of its own category, and leads to its goods', async () => {
  relaunch(parseAddress('/pages/goods/category/category'))
  // Holds a single refusal, which `pop` uses up. The second shelf's first request fails, and its
  // retry finds none left and succeeds.
  const refusals = [{ code: -1, message: '分类已停用' }]
  vi.stubGlobal('fetch', (_: string, { body }: { body?: string }) => {
    const isFirst = new URLSearchParams(body).get('category_id') === '11'
    const refusal = isFirst ? undefined : refusals.pop()
    return Promise.resolve(Response.json(refusal ?? { code: 0, data: { list: [] } }))
  })
  // The first category also has ids for levels 1 and 2, yet its shelf must lead to 11, not to 1 or
  // 5.
  const children = [
    { category_id: 11, category_id_1: 1, category_id_2: 5, category_name: '根茎' },
    { category_id: 12, category_name: '菊花' },
  ]
  const categories = readAs(children, categoryTree.data)
  const page = mount(CategoryShelves, { categories })
  const shelves = () => [...page.querySelectorAll('section')].map(({ textContent }) => textContent.trim())
  await expect.poll(shelves).toEqual(['根茎暂无商品', expect.stringMatching(/^菊花.*分类已停用.*重试/)])
  const [first, second, retry] = page.querySelectorAll('button')
  retry?.click()
  await expect.poll(shelves).toEqual(['根茎暂无商品', '菊花暂无商品'])
  first?.click()
  second?.click()
  // Leaves out the screen that the test began on.
  expect(openScreens.value.slice(1).map(({ query }) => query.category_id)).toEqual(['11', '12'])
})
