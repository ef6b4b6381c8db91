/*
 * Mounts the cart of a bale with three lines, reads its rows and taps its buttons. The cart
 * reports a change through onChange and gets its lines from outside.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { noGoods } from '@/features/goods/contract'
import { renewToken } from '@/services/session'
import BaleCart from './BaleCart.vue'

const size = (sku_id: number, goods_name: string, sku_name: string, price: string) => ({
  ...noGoods,
  sku_id,
  goods_name,
  sku_name,
  price,
  sale_control: { view_price: 1 },
})

test('the goods in a bale are told apart by their sizes, and each changes by itself', () => {
  renewToken('token')
  // The first two lines share a goods name, so only the size tells them apart; the third has no
  // size at all.
  const lines = [
    { sku: size(1, '医用纱布块', '医用纱布块 5cm', '12.40'), num: 3 },
    { sku: size(2, '医用纱布块', '医用纱布块 8cm', '15.40'), num: 1 },
    { sku: size(3, '热敷贴', '', '9.90'), num: 2 },
  ]
  const change = vi.fn()
  const page = mount(BaleCart, { show: true, lines, onChange: change })
  // The anchored patterns also make sure that the goods name isn't repeated in front of the size.
  expect([...page.querySelectorAll('li')].map(({ textContent }) => textContent.trim())).toEqual([
    expect.stringMatching(/^医用纱布块\s*5cm\s*￥12\.40\s*3$/),
    expect.stringMatching(/^医用纱布块\s*8cm\s*￥15\.40\s*1$/),
    expect.stringMatching(/^热敷贴\s*￥9\.90\s*2$/),
  ])
  page.querySelector<HTMLElement>('[aria-label="减少：医用纱布块 8cm"]')?.click()
  page.querySelector<HTMLElement>('[aria-label="增加：热敷贴"]')?.click()
  expect(change.mock.calls).toEqual([
    [lines[1], '-'],
    [lines[2], '+'],
  ])
})
