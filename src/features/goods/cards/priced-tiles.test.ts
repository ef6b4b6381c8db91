/*
 * Mounts two tiles, one with a note and one without, clicks each while reading it, and compares
 * both the texts and the ids that were emitted.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import PricedTiles from './priced-tiles.vue'

test('each tile shows its own picture, price and note, and opens what it shows', () => {
  const open = vi.fn()
  const tiles = [
    { id: 4, picture: 'upload/cup.png', name: '保温杯', price: '500积分' },
    { id: 7, picture: 'upload/bag.png', name: '购物袋', price: '90积分', note: '市场价￥9.90' },
  ]
  const page = mount(PricedTiles, { tiles, size: 'mid', onOpen: open })
  const shown = [...page.querySelectorAll('button')].map((tile) => {
    tile.click()
    // Only the file name is compared; the size `mid` turns `cup.png` into `cup_MID.png`.
    return `${tile.querySelector('img')?.src.replace(/^.*\//, '')} ${tile.textContent.trim()}`
  })
  expect(shown).toEqual(['cup_MID.png 保温杯500积分', 'bag_MID.png 购物袋90积分市场价￥9.90'])
  expect(open.mock.calls).toEqual([[4], [7]])
})
