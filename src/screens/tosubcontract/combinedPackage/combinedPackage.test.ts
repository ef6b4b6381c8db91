/*
 * Shows two packages at once and checks that figures and goods appear with the right one, then
 * that a tap opens the details of the package that was tapped.
 */
import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import CombinedPackage from './combinedPackage.vue'

const allowed = { view_price: 1, is_member_by: 1 }
const goods = { sku_id: 1, sku_name: '热敷贴', num: 2, unit: '盒', price: '12.60', promotion_price: '11.09' }

test('each of several packages has its own price, saving and goods, and opens by itself', async () => {
  const list = [
    { bl_id: 1, bl_name: '家庭药箱', bl_price: '22.18', goods_money: '25.20', market_price: '' },
    { bl_id: 2, bl_name: '旅行药包', bl_price: '99.00', goods_money: '100.50', market_price: '15.80' },
  ].map(({ market_price, ...one }) => ({
    ...one,
    stock: 9,
    sale_control: allowed,
    bundlingGoods: [{ ...goods, market_price, sale_control: allowed }],
  }))
  const { shows, tap } = openScreen(CombinedPackage, '/tosubcontract/combinedPackage/combinedPackage', {
    'bundling/page': { count: 2, page_count: 1, list },
  })
  // An empty market_price gives way to the price of 12.60, while the second package shows its own
  // 15.80.
  await shows('热敷贴 ￥11.09 优惠前：￥12.60 套餐数量：2 建议零售价：￥12.60')
  await shows('套餐数量：2 建议零售价：￥15.80')
  // The saving is goods_money less bl_price: 25.20 − 22.18 = 3.02 here, and 100.50 − 99.00 = 1.50
  // below.
  await shows('套餐详情：热敷贴x2盒 套餐价:￥22.18 立省￥3.02')
  await shows('套餐价:￥99.00 立省￥1.50')
  await tap('旅行药包')
  await expect.poll(() => formatAddress(topScreen.value)).toBe('/promotionpages/combo/detail/detail?bl_id=2')
})
