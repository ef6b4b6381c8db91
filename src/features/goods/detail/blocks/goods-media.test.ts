/*
 * Mounts the pictures and video of goods and checks the counter, the viewer and the switch between
 * video and pictures. Where the goods change, they sit in a shallow ref read by a render function,
 * so the same component instance gets the new ones and has to adjust what it was showing.
 */
import { expect, test } from 'vitest'
import { h, nextTick, shallowRef } from 'vue'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { openPopups } from '@tests/openPopups'
import { noGoodsRecord } from '../../detailContract'
import { ordinary, prepareSku } from '../../sku/prepareSku'
import GoodsMedia from './goods-media.vue'

/**
 * Takes comma-separated picture names through the same `prepareSku` step as real goods, and fails
 * the test at once if that yields nothing.
 */
function goodsWith(sku_images: string) {
  const goods_sku_detail = readAs({ sku_images }, noGoodsRecord)
  return prepareSku({ timestamp: 1000, data: { goods_sku_detail } }, ordinary) ?? expect.fail('no goods')
}

// From picture 3 of 3, the rows switch to fewer pictures and to more. With four, a third picture
// exists, yet the counter must still go back to 1.
test.each([
  ['d.jpg,e.jpg', '1/2'],
  ['d.jpg', '1/1'],
  ['d.jpg,e.jpg,f.jpg,g.jpg', '1/4'],
])('a specification with another number of pictures shows its first one: %s', async (pictures, first) => {
  const goods = shallowRef(goodsWith('a.jpg,b.jpg,c.jpg'))
  const page = mount({ render: () => h(GoodsMedia, { goods: goods.value }) })
  await nextTick()
  const count = () => page.querySelector('.goods-media__count')?.textContent
  // A plain event with `touches` attached plays the part of a touch. Going from 300 to 100 is a
  // swipe to the left, which leads to the next picture.
  const swipe = (clientX: number, kind: string) => {
    const touch = Object.assign(new Event(kind, { bubbles: true, cancelable: true }), {
      touches: [{ clientX, clientY: 0 }],
    })
    page.querySelector('.van-swipe__track')?.dispatchEvent(touch)
  }
  for (const shown of ['2/3', '3/3']) {
    swipe(300, 'touchstart')
    swipe(100, 'touchmove')
    swipe(100, 'touchend')
    await expect.poll(count).toBe(shown)
  }
  goods.value = goodsWith(pictures)
  await expect.poll(count).toBe(first)
})

test('a picture opens as large as it is, so that customers can read what is on the package', async () => {
  const page = mount(GoodsMedia, { goods: goodsWith('a.jpg,b.jpg') })
  // Just the ends of the addresses are compared, so whatever precedes the file names doesn't
  // matter.
  const urls = [expect.stringMatching(/\/a\.jpg$/), expect.stringMatching(/\/b\.jpg$/)]
  for (const index of [0, 1]) {
    const picture = () => page.querySelector<HTMLElement>(`[aria-label=查看第${index + 1}张图片]`)
    await expect.poll(picture).not.toBeNull()
    picture()?.click()
    await expect.poll(() => openPopups()[0]?.props, { timeout: 20_000 }).toMatchObject({ urls, index })
    openPopups()[0]?.close()
  }
})

test('a size without a video shows its pictures, and one with a video begins with that', async () => {
  const goods = shallowRef({ ...goodsWith('a.jpg,b.jpg'), video_url: 'a.mp4' })
  const page = mount({ render: () => h(GoodsMedia, { goods: goods.value }) })
  const shown = async () => {
    await nextTick()
    const pressed = page.querySelector('[aria-pressed=true]')?.textContent
    return [pressed, page.querySelector('.goods-media__count')?.textContent]
  }
  // While the video is chosen there is no picture counter, hence undefined. Without a video there
  // is no pressed switch either, and the counter starts at the first picture.
  expect(await shown()).toEqual(['视频', undefined])
  goods.value = { ...goods.value, video_url: '' }
  expect(await shown()).toEqual([undefined, '1/2'])
  goods.value = { ...goods.value, video_url: 'b.mp4' }
  expect(await shown()).toEqual(['视频', undefined])
})
