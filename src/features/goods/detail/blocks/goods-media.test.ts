import { expect, onTestFinished, test } from 'vitest'
import { createApp, h, nextTick, shallowRef } from 'vue'
import { readAs } from '@/platform/json'
import { noGoodsRecord } from '../../detailContract'
import { ordinary, prepareSku } from '../../sku/prepareSku'
import GoodsMedia from './goods-media.vue'

function goodsWith(sku_images: string) {
  const goods_sku_detail = readAs({ sku_images }, noGoodsRecord)
  return prepareSku({ timestamp: 1000, data: { goods_sku_detail } }, ordinary) ?? expect.fail('no goods')
}

test.each([
  ['d.jpg,e.jpg', '1/2'],
  ['d.jpg', '1/1'],
])('a specification with fewer pictures shows its first one: %s', async (pictures, first) => {
  const goods = shallowRef(goodsWith('a.jpg,b.jpg,c.jpg'))
  const page = document.body.appendChild(document.createElement('div'))
  const app = createApp({ render: () => h(GoodsMedia, { goods: goods.value }) })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    page.remove()
  })
  await nextTick()
  const count = () => page.querySelector('.goods-media__count')?.textContent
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
