/*
 * Opens real routes and checks which text a key gives there, and the title of the screen on top.
 * The chosen language outlives a test, so it goes back to zh-cn after each one.
 */
import { afterEach, expect, test } from 'vitest'
import { relaunch, topScreen } from '@/platform/screens'
import { lang, langConfig } from './lang'
import { languagePackMap, packOf } from './languagePacks'
import { routeTable } from './routeTable'

afterEach(() => langConfig.change('zh-cn'))

const open = (path: string) => relaunch({ path, query: {} })

test('every pack belongs to one route', () => {
  // A pack with no texts in it counts too: `filter` drops just the routes for which `packOf` gives
  // undefined.
  const packs = Object.keys(routeTable).filter(packOf)
  expect(packs).toHaveLength(123)
  expect(languagePackMap.size).toBe(packs.length + 2)
})

// The rebate route loses its first segment and becomes `rebate/rebate/detail`, which borrows the
// texts of `goods/detail`. A key without a text reads as itself.
test.each([
  ['/pages/order/list/list', 'waitEvaluate', '已完成', '订单列表'],
  ['/pages/goods/cart/cart', 'common.currencySymbol', '￥', '购物车'],
  ['/pages/goods/cart/cart', 'common.none', 'common.none', '购物车'],
  ['/copyPage/order/detail_pickup/detail_pickup', 'unknown', 'unknown', '订单详情'],
  ['/promotionpages/rebate/rebate/detail', 'video', '视频', 'B2B商城'],
  ['/subcontractingPages/businessList/cart', 'inputPlaceholder', '搜索购物车中的商品', '他的购物车'],
  ['/tosubcontract/customerorder/list/list', '暂无数据', '暂无数据', '客户订单'],
  ['/otherpages/web/web', 'src', 'src', 'B2B商城'],
])('%s: %s reads %s under the title %s', (route, key, text, title) => {
  open(route)
  langConfig.refresh()
  expect(lang(key)).toBe(text)
  expect(topScreen.value.title).toBe(title)
})

test('missing texts fall back to the main language', () => {
  open('/pages/order/list/list')
  langConfig.change('en-us')
  expect(lang('common.submit')).toBe('Submit')
  expect(lang('waitPay')).toBe('待付款')
})
