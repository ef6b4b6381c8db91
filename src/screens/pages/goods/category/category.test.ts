/*
 * Checks what the category screen shows when someone returns to it. One test puts it into a
 * KeepAlive and takes it out and back in, to see which category is chosen then. The other keeps it
 * open, changes the cart in the shop's answers and calls comeBack, to see that the number at the
 * goods is read again.
 */
import { expect, test } from 'vitest'
import { h, KeepAlive, nextTick, ref } from 'vue'
import { dropLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import Category from './category.vue'

const layout = { global: {}, value: [{ controller: 'GoodsCategory', level: 2, template: 3 }] }
const named = (category_id: number, category_name: string) => ({ category_id, category_name })

test.each([
  ['customer finds the chosen category', false, '中成药'],
  ['visitor finds the first one', true, '西药'],
])('on the way back to the categories, a %s', async (_, isVisitor, name) => {
  const isOpen = ref(true)
  const Tab = {
    setup() {
      // This runs before Category is set up, so the categories begin with a visitor.
      if (isVisitor) dropLogin()
      return () => h(KeepAlive, () => (isOpen.value ? h(Category) : undefined))
    },
  }
  const { page, tap } = openScreen(Tab, '/pages/goods/category/category', {
    'diyview/info': { value: JSON.stringify(layout) },
    'goodscategory/tree': [named(1, '西药'), named(2, '中成药')],
    'goodssku/page': { list: [] },
  })
  const chosen = () => page.querySelector('.categories__pane [aria-pressed=true]')?.textContent.trim()
  await tap('中成药')
  await expect.poll(chosen).toBe('中成药')
  isOpen.value = false
  await nextTick()
  // The pane has really left the page, so the next poll can't find the old choice.
  expect(chosen()).toBe(undefined)
  isOpen.value = true
  await expect.poll(chosen).toBe(name)
})

test('a customer who comes back to the categories sees how many of the goods are in the cart by now', async () => {
  const row = { cart_id: 1, sku_id: 7, num: 2 }
  const goods = { sku_id: 7, goods_name: '枸杞子', price: '8.00', stock: 100, unit: '袋' }
  const answers: Record<string, object> = {
    'diyview/info': { value: JSON.stringify(layout) },
    'goodscategory/tree': [named(1, '西药')],
    'goodssku/page': { count: 1, list: [goods] },
    'cart/lists': { code: 0, data: [row] },
  }
  const { page, shows, comeBack } = openScreen(Category, '/pages/goods/category/category', answers)
  await shows('枸杞子')
  // Takes whichever comes first in the page, the number between the cart buttons or a badge.
  const number = () => page.querySelector('.cart-steps__number, .badge')?.textContent.trim()
  await expect.poll(number).toBe('2')
  answers['cart/lists'] = { code: 0, data: [{ ...row, num: 12 }] }
  comeBack()
  await expect.poll(number).toBe('12')
})
