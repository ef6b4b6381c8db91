import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick, onMounted, useTemplateRef } from 'vue'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { mount } from '@/platform/mount'
import { beginLogin, endLogin } from '@/services/session'
import { noGoodsRecord } from '../detailContract'
import { joinCart, type SkuRecord, type SkuSelector } from './modes'
import { ordinary, prepareSku } from './prepareSku'
import GoodsSku from './qx-goods-sku.vue'

/** Opens the selector for the cart, which holds some of the goods already. */
function open(fields: object, held: number) {
  beginLogin('a customer')
  onTestFinished(endLogin)
  const added: (string | null)[] = []
  vi.stubGlobal('fetch', async (address: string, { body }: { body?: string } = {}) => {
    if (address.includes('/cart/goodsnum')) return Response.json({ code: 0, data: held })
    if (address.includes('/cart/add')) added.push(new URLSearchParams(body).get('num'))
    return Response.json({ code: 0, data: 1 })
  })
  const goods_sku_detail = readAs(
    { goods_id: 7, sku_id: 70, unit: '盒', stock: 100, ...fields },
    noGoodsRecord,
  )
  const goodsDetail = prepareSku({ timestamp: 1000, data: { goods_sku_detail } }, ordinary)
  const page = mount({
    setup() {
      const selector = useTemplateRef<SkuSelector<SkuRecord>>('selector')
      onMounted(() => selector.value?.show(joinCart))
      return () => h(GoodsSku, { ref: 'selector', goodsDetail })
    },
  })
  return { page, added }
}

test('a limit for each order also counts what the cart holds', async () => {
  const { page, added } = open({ is_limit: 1, limit_type: 1, max_buy: 10 }, 8)
  await nextTick()
  const tap = async (name: string) => {
    const buttons = [...page.querySelectorAll('button')]
    buttons.find((button) => (button.ariaLabel ?? button.textContent.trim()) === name)?.click()
    await nextTick()
  }
  for (const name of ['增加', '增加', '加入购物车']) await tap(name)
  await expect.poll(() => notice.title).toBe('该商品每次最多购买10盒')
  expect(added).toEqual([])
  for (const name of ['减少', '加入购物车']) await tap(name)
  await expect.poll(() => notice.title).toBe('加入购物车成功')
  expect(added).toEqual(['2'])
})
