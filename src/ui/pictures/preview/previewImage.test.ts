/*
 * Follows a tap on a small picture up to the open preview. `previewImage` first waits for the
 * tapped picture to decode, and only then asks for the popup that the tests look for. Both tests
 * replace `decode`, so they decide themselves which picture loads and when.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import type { Component } from 'vue'
import { mount } from '@tests/mount'
import { openPopups } from '@tests/openPopups'
import { push, relaunch } from '@/platform/screens'
import PictureTiles from '@/ui/form/picture-tiles.vue'
import PictureStrip from '../picture-strip.vue'
import { previewImage } from './previewImage'

test.each<[string, Component, object]>([
  ['tiles', PictureTiles, { label: '照片', modelValue: ['a.jpg', 'b.jpg', 'c.jpg'] }],
  ['a strip', PictureStrip, { paths: 'a.jpg,b.jpg,c.jpg' }],
])('a tap on one of the pictures in %s enlarges that one', async (_, view, props) => {
  // Only the tapped picture can be loaded.
  vi.spyOn(HTMLImageElement.prototype, 'decode').mockImplementation(function (this: HTMLImageElement) {
    // Had the tap asked for a or c, `decode` would reject, and a toast would come instead of the
    // preview.
    return this.src.endsWith('b.jpg') ? Promise.resolve() : Promise.reject(new DOMException())
  })
  const page = mount(view, { ...props })
  page.querySelectorAll('img')[1]?.click()
  const urls = ['a', 'b', 'c'].map((name) => `${location.origin}/${name}.jpg`)
  // The code of the preview may take long to load.
  await expect.poll(() => openPopups()[0]?.props, { timeout: 20_000 }).toMatchObject({ index: 1, urls })
})

test('a picture that has only loaded once the user has gone on doesn’t open', async () => {
  let load = () => {}
  const loaded = new Promise<void>((resolve) => (load = resolve))
  vi.spyOn(HTMLImageElement.prototype, 'decode').mockReturnValue(loaded)
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const preview = previewImage(0, ['late.jpg'])
  // `previewImage` has noted the top screen before its first `await`. This push therefore comes in
  // between, and once the picture is loaded, the noted screen is no longer on top.
  push({ path: '/pages/order/list/list', query: {} })
  load()
  await preview
  // The popup of an earlier test may still be listed, so only those with this test's address
  // count.
  expect(openPopups().filter(({ props }) => JSON.stringify(props).includes('late.jpg'))).toEqual([])
})
