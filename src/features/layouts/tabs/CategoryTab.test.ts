/*
 * Mounts a category's tab with twelve subcategories and checks that its swiper splits them into
 * pages of ten and two, in their order.
 */
import { expect, onTestFinished, test } from 'vitest'
import { createApp, type FunctionalComponent } from 'vue'
import { categoryTree } from '@/features/goods/categoryContract'
import { readAs } from '@/platform/json'
import CategoryTab from './CategoryTab.vue'

/** Loads nothing. */
const SilentList: FunctionalComponent = (_, { slots }) => slots.default?.()

test('a category with many subcategories has pages of ten', () => {
  const names = Array.from({ length: 12 }, (_, index) => `分类${index + 1}`)
  const child_list = names.map((category_name) => ({ category_name }))
  const category = readAs([{ child_list }], categoryTree.data)?.[0]
  const page = document.createElement('div')
  const app = createApp(CategoryTab, { category, isCurrent: true })
  // The tab finds the list by its registered name. This one renders just its slot, so the
  // subcategories show without any request for goods.
  app.component('PagedScrollList', SilentList)
  app.mount(page)
  onTestFinished(() => app.unmount())
  const pages = [...page.querySelectorAll('.van-swipe-item')].map((each) =>
    [...each.querySelectorAll('button')].map(({ textContent }) => textContent.trim()),
  )
  expect(pages).toEqual([names.slice(0, 10), names.slice(10)])
})
