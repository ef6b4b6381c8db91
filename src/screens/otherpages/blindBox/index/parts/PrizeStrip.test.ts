import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import PrizeStrip from './PrizeStrip.vue'

/** The width of the screen and of a prize, in the shop's layout units. */
const [screen, prize] = [750, 170]

test.each([1, 3, 4, 5, 12])('%i prizes fill the screen until they begin again, or stand still', (count) => {
  const goods = Array.from({ length: count }, (_, index) => ({
    sku_id: index + 1,
    goods_name: `奖品${index + 1}`,
    goods_image: 'prize.png',
    price: '9.90',
  }))
  const page = mount(PrizeStrip, { goods })
  const shown = page.querySelectorAll('button').length
  const isMoving = page.querySelector('[class*=moving]') !== null
  expect(isMoving).toBe(count > 3)
  // The first row has moved out by then.
  if (isMoving) expect((shown - count) * prize).toBeGreaterThanOrEqual(screen)
  else expect(shown).toBe(count)
  // The copies are only there to look at.
  expect(page.querySelectorAll('button:not([aria-hidden=true])')).toHaveLength(count)
})
