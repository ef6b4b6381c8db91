/*
 * Opens the mall for points with rewards of a single kind, or none, and checks that just the
 * matching shelf appears.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import PointMall from './PointMall.vue'

/**
 * The keys are the type a shelf asks for, not the ids: type 2 brings the coupon with id 5.
 */
const rewards: Record<string, object> = {
  1: { id: 1, name: '枸杞子', image: 'berries.png', point: 200, stock: 5 },
  2: { id: 5, name: '满减券', coupon_type: 'reward', money: '10.00', point: 80 },
  3: { id: 4, name: '红包', balance: '5.00', point: 500 },
}

test.each([
  ['goods', '1', 'berries_MID.png', '积分换好物 积累积分，兑换好物 更多 枸杞子'],
  ['coupons', '2', 'coupon_theme-blue_bg1.png', '积分换券 更多好券，帮你省钱 ￥10'],
  ['red packets', '3', 'hongbao_bg.png', '积分换红包 红包在手，省钱有道 ￥5'],
  ['nothing', '', 'point_bg.png', '暂无积分商品'],
])('a mall with %s for points only has a shelf for that', async (_, offered, picture, shown) => {
  const { page, text, shows } = openScreen(PointMall, '/promotionpages/point/list/list', {
    'pointexchange/api/goods/page': ({ type = '' }) => ({ list: type === offered ? [rewards[type]] : [] }),
    'memberaccount/info': { point: 0 },
  })
  await shows('0 积分')
  await shows(shown)
  expect(page.innerHTML).toContain(picture)
  // Counts shelf headings and the empty notice together, so one match rules out all others.
  expect(text().match(/积分换|暂无积分商品/g)).toHaveLength(1)
})
