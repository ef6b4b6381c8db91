/*
 * Mounts the content of one first-level category and checks which of its headings and tiles open a
 * list of goods. `show` resets the screens, reads the raw category through the contract and mounts
 * it with a layout of level 3. The test then clicks through the buttons and reads the address that
 * each one opened.
 */
import { expect, onTestFinished, test } from 'vitest'
import { createApp } from 'vue'
import { categoryTree } from '@/features/goods/categoryContract'
import { readAs } from '@/platform/json'
import { openScreens, parseAddress, relaunch } from '@/platform/screens'
import CategoryContent from './CategoryContent.vue'
import { categoryLayout } from './categoryLayouts'

const herbs = {
  category_id: 11,
  category_name: '饮片',
  child_list: [{ category_id: 111, category_name: '根茎' }],
}
const teas = {
  category_id: 12,
  category_name: '花茶',
  child_list: [{ category_id: 121, category_name: '菊花' }],
}

function show(template: number, child_list: object[]) {
  relaunch(parseAddress('/pages/goods/category/category'))
  const category = readAs([{ category_id: 1, image_adv: 'upload/a.png', child_list }], categoryTree.data)?.[0]
  const page = document.createElement('div')
  const app = createApp(CategoryContent, {
    category,
    layout: categoryLayout({ level: 3, template }),
    isTapped: false,
  })
  app.component('QxEmpty', () => undefined)
  app.mount(page)
  onTestFinished(() => app.unmount())
  return page
}

// Template 2 has pictures, which turns the headings into buttons as well: 11 and 12 join the
// tiles' 111 and 121.
test.each([
  [1, ['根茎 111', '菊花 121']],
  [2, ['饮片 11', '根茎 111', '花茶 12', '菊花 121']],
])('in template %i, these categories lead to their goods: %j', (template, links) => {
  const page = show(template, [herbs, teas])
  expect([...page.querySelectorAll('h2')].map(({ textContent }) => textContent.trim())).toEqual([
    '饮片',
    '花茶',
  ])
  // The top screen is read right after each click, which pairs every button with its own address.
  const places = [...page.querySelectorAll('button')].map((button) => {
    button.click()
    return `${button.textContent.trim()} ${openScreens.value.at(-1)?.query.category_id}`
  })
  expect(places).toEqual(links)
})
