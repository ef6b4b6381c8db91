/*
 * Checks what the picture components show in place of a missing or broken picture, which address
 * they build from their props, and when a lost picture is asked for again. Failures are made by
 * dispatching `error` on the `img`, so no test waits for a real download to fail. The last test
 * runs `followPictures` beside a mounted picture, because the events reach the picture through the
 * state that both share.
 */
import { expect, onTestFinished, test } from 'vitest'
import { createApp, effectScope, h, nextTick, ref, type Component } from 'vue'
import { mount } from '@tests/mount'
import { relaunch } from '@/platform/screens'
import { appState } from '@/services/appState'
import { noImages } from '@/services/siteConfig'
import { storedImages } from '@/services/pictures'
import HeadPicture from './head-picture.vue'
import { followPictures } from './lostPictures'
import ShopPicture from './shop-picture.vue'

const host = location.origin

test.each<[string, Component, object, string]>([
  ['goods', ShopPicture, {}, `${host}/upload/none.png`],
  ['a store', ShopPicture, { fallback: 'upload/store.png' }, `${host}/upload/store.png`],
  ['a person', HeadPicture, {}, `${host}/upload/nobody.png`],
])(
  'a picture of %s that is missing or broken is replaced, until there is another',
  async (_, view, props, none) => {
    // `appState` and `storedImages` outlive this test, so the former default is kept here and put
    // back at the end.
    const before = appState.defaultImages
    // The two replacements come from different places: the one for goods from `storedImages`, as a
    // path that still needs the host, and the one for people from `appState`, as a full address.
    storedImages.set({ ...noImages, default_goods_img: 'upload/none.png' })
    appState.defaultImages = { ...noImages, default_headimg: `${host}/upload/nobody.png` }
    // The render function reads this ref, so assigning to it hands the mounted picture a new
    // `path`. The `img` is looked up only once, which means that the same element has to survive
    // every change.
    const path = ref('')
    const app = createApp({ render: () => h(view, { ...props, path: path.value, alt: '' }) })
    const page = document.createElement('div')
    app.mount(page)
    onTestFinished(() => {
      app.unmount()
      storedImages.remove()
      appState.defaultImages = before
    })
    const picture = page.querySelector('img')
    const shows = async (change: () => void) => {
      change()
      await nextTick()
      return picture?.src
    }
    expect(await shows(() => {})).toBe(none)
    expect(await shows(() => (path.value = 'upload/a.png'))).toBe(`${host}/upload/a.png`)
    // `path` is still `upload/a.png` here, so the replacement comes from the failure alone. The
    // next path must clear that failure, or b would never be shown.
    expect(await shows(() => void picture?.dispatchEvent(new Event('error')))).toBe(none)
    expect(await shows(() => (path.value = 'upload/b.png'))).toBe(`${host}/upload/b.png`)
  },
)

// `small` turns `a.jpg` into `a_SMALL.jpg`, while `complete` leaves an address as it is: the last
// row asks for `mid` and still gets `a,b.jpg`, comma included.
test.each([
  [{ path: 'upload/a.jpg', size: 'small' }, '/upload/a_SMALL.jpg', ''],
  [{ path: 'upload/a.jpg', ratio: 1.5 }, '/upload/a.jpg', 'auto 1.5'],
  [{ path: '', fallback: 'upload/none.png' }, '/upload/none.png', ''],
  [{ path: `${host}/shop/goods/a,b.jpg`, complete: true, size: 'mid' }, '/shop/goods/a,b.jpg', ''],
])('a picture with %o is at %s, and has room before it comes', (props, address, ratio) => {
  const picture = mount(ShopPicture, { ...props, alt: '' }).querySelector('img')
  expect([picture?.src, picture?.style.aspectRatio ?? '']).toEqual([host + address, ratio])
})

test.each<[string, Component, () => void]>([
  ['the connection returns', ShopPicture, () => window.dispatchEvent(new Event('online'))],
  ['the connection returns', HeadPicture, () => window.dispatchEvent(new Event('online'))],
  ['the app shows again', ShopPicture, () => document.dispatchEvent(new Event('visibilitychange'))],
  ['a different screen shows', HeadPicture, () => relaunch({ path: '/', query: {} })],
])('a picture that got lost is asked for again when %s', async (_, view, happens) => {
  // `followPictures` watches the top screen. Run in a scope, that watcher ends with the test.
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  scope.run(followPictures)
  const picture = mount(view, { path: 'upload/a.png', alt: '' }).querySelector('img')
  picture?.dispatchEvent(new Event('error'))
  await nextTick()
  // Without this check, the poll below would also pass if the failure had never taken effect.
  expect(picture?.src).not.toBe(`${host}/upload/a.png`)
  happens()
  // The address returns only after the components have rendered again, so it is polled for.
  await expect.poll(() => picture?.src).toBe(`${host}/upload/a.png`)
})
