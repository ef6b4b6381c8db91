import { expect, onTestFinished, test } from 'vitest'
import { createApp, type Component } from 'vue'
import PictureTiles from '@/ui/form/picture-tiles.vue'
import { openPopups } from '@tests/openPopups'
import { push, relaunch } from '@/platform/screens'
import PictureStrip from '../picture-strip.vue'
import { previewImage } from './previewImage'

test.each<[string, Component, object]>([
  ['tiles', PictureTiles, { label: '照片', modelValue: ['a.jpg', 'b.jpg', 'c.jpg'] }],
  ['a strip', PictureStrip, { paths: 'a.jpg,b.jpg,c.jpg' }],
])('a tap on one of the pictures in %s enlarges that one', async (_, view, props) => {
  // jsdom loads no pictures. Here only the tapped one can be loaded.
  HTMLImageElement.prototype.decode = function () {
    return this.src.endsWith('b.jpg') ? Promise.resolve() : Promise.reject(new DOMException())
  }
  const page = document.createElement('div')
  const app = createApp(view, { ...props })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    Reflect.deleteProperty(HTMLImageElement.prototype, 'decode')
  })
  page.querySelectorAll('img')[1]?.click()
  const urls = ['a', 'b', 'c'].map((name) => `${location.origin}/${name}.jpg`)
  // The code of the preview may take long to load.
  await expect.poll(() => openPopups()[0]?.props, { timeout: 20_000 }).toMatchObject({ index: 1, urls })
})

test('a picture that comes when the user has gone on opens nothing', async () => {
  let come = () => {}
  HTMLImageElement.prototype.decode = () => new Promise((resolve) => (come = resolve))
  onTestFinished(() => {
    Reflect.deleteProperty(HTMLImageElement.prototype, 'decode')
    relaunch({ path: '/', query: {} })
  })
  const preview = previewImage(0, ['late.jpg'])
  push({ path: '/pages/order/list/list', query: {} })
  come()
  await preview
  expect(openPopups().filter(({ props }) => JSON.stringify(props).includes('late.jpg'))).toEqual([])
})
