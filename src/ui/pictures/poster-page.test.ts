/*
 * Checks that the poster page completes a relative path with the origin and tells the user to
 * press the picture for long.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import PosterPage from './poster-page.vue'

test('a poster comes from where the shop keeps its pictures, and says how it is saved', () => {
  const page = mount(PosterPage, { path: 'upload/poster/7.png', name: '推广海报', ground: '#fff' })
  // The `src` property would turn even a relative path into a full address. The attribute shows
  // what the page has really written.
  expect(page.querySelector('img')?.getAttribute('src')).toBe(`${location.origin}/upload/poster/7.png`)
  expect(page.textContent).toContain('长按图片')
})
