/*
 * Checks the quantity popup of the category tab while a customer switches from one size to
 * another. The popup starts with size 3, and the answer for size 4 is held back until `arrive` is
 * called, so the state in between can be examined. Price, picture and the id sent to the cart all
 * derive from the number of the size, which shows whether any of them is left over from the former
 * one.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { noGoodsRecord } from '@/features/goods/detailContract'
import { ordinary, prepareSku } from '@/features/goods/sku/prepareSku'
import { readAs } from '@/platform/json'
import { openScreen } from '@tests/openScreen'
import GoodsSkuCategory from './qx-goods-sku-category.vue'

/** A size of the goods. Its number is in all that the customer reads of it. */
const sizeOf = (sku_id: number) => ({
  sku_id,
  goods_id: 7,
  goods_name: '枸杞子',
  sku_image: `size${sku_id}.png`,
  unit: '袋',
  price: '99.00',
  member_price: `${sku_id}.50`,
  stock: 100 + sku_id,
  goods_spec_format: [
    {
      spec_name: '规格',
      value: [3, 4].map((id) => ({ spec_id: '1', spec_value_name: `${id}00g`, sku_id: id })),
    },
  ],
  sale_control: { view_price: 1, is_member_by: 1 },
})

test('a customer who chooses a size in the category tab reads its price, and what the cart holds of the goods', async () => {
  const goods_sku_detail = readAs(sizeOf(3), noGoodsRecord)
  const goods =
    prepareSku({ timestamp: 1000, data: { goods_sku_detail } }, ordinary) ?? expect.fail('no goods')
  // The promise's executor runs at once, so the real function is in place before anything calls
  // this.
  let arrive = () => {}
  const other = new Promise<object>((resolve) => (arrive = () => resolve(sizeOf(4))))
  const { page, shows, tap, sentTo, text, control } = openScreen(
    () => h(GoodsSkuCategory, { show: true, goods }),
    '/pages/goods/category/category',
    {
      'cart/goodsnum': ({ goods_id }: Record<string, string>) => ({
        code: 0,
        data: goods_id === '7' ? 5 : 0,
      }),
      getInfoForCategory: other,
      'cart/lists': { code: 0, data: [] },
      'cart/add': { code: 0, data: 1 },
    },
  )
  // The member price shows, not the ordinary 99.00.
  await shows('￥3.50')
  // The shop answers 5 only when asked for the id 7, which both sizes share. Asking with a size's
  // id would give 0.
  await shows('购物车中共有5袋此商品')
  await tap('400g')
  // Until the other size is there, the former one would go into the cart.
  expect((await control('加入购物车')).matches(':disabled')).toBe(true)
  arrive()
  await shows('￥4.50')
  expect(text()).not.toContain('￥3.50')
  expect(page.querySelector('img')?.src).toContain('size4')
  await tap('加入购物车')
  await expect.poll(() => sentTo('cart/add')).toMatchObject([{ sku_id: '4' }])
})
