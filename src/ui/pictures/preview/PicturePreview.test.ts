import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import PicturePreview from './PicturePreview.vue'

test('a user saves the picture that shows', async () => {
  const asked: string[] = []
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      upload = {}
      open = (_: string, url: string) => asked.push(url)
      send = () => undefined
    },
  )
  const page = document.body.appendChild(document.createElement('div'))
  const urls = ['/a.jpg', '/b.jpg', '/c.jpg']
  const app = createApp(PicturePreview, { show: true, urls, index: 1, saveable: true })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    page.remove()
  })
  await nextTick()
  await nextTick()
  document.querySelector<HTMLElement>('.picture-preview__save')?.click()
  await expect.poll(() => asked).toEqual(['/b.jpg'])
})
