/*
 * Checks the name on a category's tile and the list that it opens, for each level.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { categoryTree } from '@/features/goods/categoryContract'
import { readAs } from '@/platform/json'
import { openScreens, parseAddress, relaunch } from '@/platform/screens'
import CategoryTiles from './category-tiles.vue'

const named = { category_name: '心脑血管用药', short_name: '心脑' }
/**
 * The id differs for each level, so the opened list tells which one was used. The plain
 * `category_id` 9 must not win over them.
 */
const category = { category_id: 9, category_id_1: 1, category_id_2: 2, category_id_3: 3 }

test.each([
  [1, '心脑', '1'],
  [2, '心脑', '2'],
  // There is room for the whole name.
  [3, '心脑血管用药', '3'],
])('a category of level %i is called %s, and leads to its own goods', (level, name, category_id) => {
  relaunch(parseAddress('/pages/goods/category/category'))
  // The second category has no short name, so its whole name must show on every level.
  const categories = readAs(
    [
      { ...category, ...named },
      { ...category, category_name: '全名' },
    ],
    categoryTree.data,
  )
  const page = mount(CategoryTiles, { categories, level })
  const tiles = [...page.querySelectorAll('button')]
  expect(tiles.map(({ textContent }) => textContent.trim())).toEqual([name, '全名'])
  tiles[0]?.click()
  // The address holds the id as a string.
  expect(openScreens.value.at(-1)).toMatchObject({ path: '/pages/goods/list/list', query: { category_id } })
})
