/*
 * Checks how `img` turns a stored path into a full address: which path it takes, where the size
 * goes and what replaces a missing picture. The default pictures live in `localStorage`, which is
 * cleared after each test so that they don't leak into the next.
 */
import { afterEach, expect, test } from 'vitest'
import { noImages } from './siteConfig'
import { getDefaultImage, img, storedImages, type PictureSize } from './pictures'

afterEach(() => localStorage.clear())

const host = location.origin

test.each<[string | null, PictureSize | undefined, string]>([
  ['goods/a.jpg,goods/b.jpg', 'big', `${host}/goods/a_BIG.jpg`],
  ['https://a.cn/upload/v1.2/x.y.png', 'mid', 'https://a.cn/upload/v1.2/x.y_MID.png'],
  ['https://a.cn/upload/x', 'mid', 'https://a.cn/upload/x'],
  ['addons/ReRadidEdezod/shop/goods/a.jpg', undefined, `${host}/a.jpg`],
  [null, 'small', `${host}/static/images/default_img.png`],
])('the picture %s in size %s is at %s', (path, size, address) => {
  expect(img(path, { size })).toBe(address)
})

test('default pictures replace missing ones and get no size', () => {
  storedImages.set({
    ...noImages,
    default_goods_img: '/upload/none.png',
    default_headimg: 'upload/head.png',
    default_storeimg: 'upload/store.png',
  })
  expect(img('', { size: 'big' })).toBe(`${host}/upload/none.png`)
  const { default_goods_img, default_headimg, default_storeimg } = getDefaultImage()
  expect([default_headimg, default_storeimg]).toEqual([`${host}/upload/head.png`, `${host}/upload/store.png`])
  expect(img(default_goods_img, { size: 'big' })).toBe(default_goods_img)

  storedImages.set({ ...noImages, default_goods_img: 'https://a.cn/none.png' })
  expect(img('', { size: 'big' })).toBe('https://a.cn/none.png')

  // This value isn't valid JSON, and the app's own picture has to appear in its place.
  localStorage.setItem('default_img', 'undefined')
  expect(img('')).toBe(`${host}/static/images/default_img.png`)
})

test('a full address that the shop sends as it is stays so', () => {
  const address = 'https://a.cn/shop/goods/a,b.jpg'
  // Without `complete`, this address would be cut at the comma and lose `shop/goods/`.
  expect(img(address, { complete: true, size: 'mid' })).toBe(address)
  expect(img('goods/a.jpg', { complete: true, size: 'mid' })).toBe(`${host}/goods/a_MID.jpg`)
})
