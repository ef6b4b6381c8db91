/*
 * Checks that the smallest known ratio of width to height sets a carousel's height, and that 2.5
 * serves when none is known.
 */
import { expect, test } from 'vitest'
import { getSwiperHeight } from './swiperHeight'

test.each([
  { ratios: [2, 1.5, 3], ratio: 1.5 },
  { ratios: [undefined, 2], ratio: 2 },
  { ratios: [undefined], ratio: 2.5 },
])('pictures of $ratios make a carousel of $ratio', ({ ratios, ratio }) => {
  expect(getSwiperHeight(ratios)).toBe(`calc((var(--app-width) - 30px) / ${ratio})`)
})
