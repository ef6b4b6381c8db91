import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import PrizeStrip from './PrizeStrip.vue'

/** In the shop's layout units. */
const screenWidth = 750

test.each([1, 3, 4, 5, 12])('more than three prizes move past without a gap (%i)', (count) => {
  const goods = Array.from({ length: count }, (_, index) => ({
    sku_id: index + 1,
    goods_name: `奖品${index + 1}`,
    goods_image: 'prize.png',
    price: '9.90',
  }))
  const page = mount(PrizeStrip, { goods })
  const shown = page.querySelectorAll('button').length
  const track = page.querySelector('[class*=moving]')
  expect(track !== null).toBe(count > 3)
  if (track) {
    // When the first row of prizes has moved out, its copies have to fill the screen.
    const rowWidth = Number(/--way:.*?-(\d+)/.exec(track.getAttribute('style') ?? '')?.[1])
    expect((shown / count - 1) * rowWidth).toBeGreaterThanOrEqual(screenWidth)
  } else {
    expect(shown).toBe(count)
  }
  // Screen readers name each prize once.
  expect(page.querySelectorAll('button:not([aria-hidden=true])')).toHaveLength(count)
})
