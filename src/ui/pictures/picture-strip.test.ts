/*
 * Checks that a comma-separated text becomes one numbered picture for each path, as a `_MID` copy
 * unless `whole` is set, and that an empty piece, as after the comma in `a.jpg,`, gives no
 * picture.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import PictureStrip from './picture-strip.vue'

test.each([
  ['a.jpg,b.jpg', false, ['/a_MID.jpg 图片1', '/b_MID.jpg 图片2']],
  ['a.jpg,b.jpg', true, ['/a.jpg 图片1', '/b.jpg 图片2']],
  ['a.jpg,', true, ['/a.jpg 图片1']],
  ['', false, []],
])('a strip of “%s”, of which the shop has no smaller copies: %s, shows %o', (paths, whole, shown) => {
  const page = mount(PictureStrip, { paths, whole })
  const pictures = [...page.querySelectorAll('img')]
  expect(pictures.map(({ src, alt }) => `${new URL(src).pathname} ${alt}`)).toEqual(shown)
})
