/*
 * Mounts the packages of a goods item with a stubbed fetch, then checks what the packages say and
 * where a package's button leads. The fixtures come from one builder and differ in id, name, price
 * and one of the other goods. The order matters: the first button appears after the answer has
 * loaded, and the articles are awaited after a tap on it.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { beginLogin, endLogin } from '@/services/session'
import GoodsBundlings from './GoodsBundlings.vue'

const sale_control = { view_price: 1, is_member_by: 1 }
const packageOf = (bl_id: number, bl_name: string, bl_price: string, sku_name: string) => ({
  bl_id,
  bl_name,
  bl_price,
  goods_money: '100.00',
  stock: 9,
  sale_control,
  bundling_goods: [
    { sku_id: 7, sku_name: '枸杞子' },
    { sku_id: 8, sku_name, promotion_price: '5.00' },
    // The customer may buy the package, but not see what this costs in it.
    {
      sku_id: 9,
      sku_name: '冬虫夏草',
      promotion_price: '80.00',
      sale_control: { not_buy_msg: '无经营权限' },
    },
  ],
})

test('each package with the goods shows its own price, saving and other goods', async () => {
  beginLogin('a customer')
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const data = [packageOf(11, '养生组合', '89.00', '菊花'), packageOf(12, '滋补组合', '9.50', '红枣')]
  vi.stubGlobal('fetch', async () => Response.json({ code: 0, data }))
  const page = mount(GoodsBundlings, { skuId: 7 })
  onTestFinished(() => endLogin())
  await vi.waitUntil(() => page.querySelector('button'))
  page.querySelector('button')?.click()
  await vi.waitUntil(() => page.querySelector('article'))
  const texts = [...page.querySelectorAll('article')].map(({ textContent }) => textContent.replace(/\s/g, ''))
  // The saving is goods_money less the package price: 100.00 - 89.00 = 11.00, and 100.00 - 9.50 =
  // 90.50. Goods 7, for which the packages were asked, are left out of the names.
  expect(texts).toEqual([
    expect.stringMatching(/^养生组合菊花￥5.00套餐0冬虫夏草￥无经营权限.*套餐价:￥89.00立省￥11.00/),
    expect.stringMatching(/^滋补组合红枣.*套餐价:￥9.50立省￥90.50/),
  ])
  page.querySelectorAll<HTMLElement>('article')[1]?.querySelector('button')?.click()
  expect(topScreen.value.query.bl_id).toBe('12')
})
