import { expect, test } from 'vitest'
import { openScreen } from '../../../../../../tests/support/openScreen'
import PointMall from './PointMall.vue'

const rewards: Record<string, object> = {
  1: { id: 1, name: '枸杞子', point: 200, stock: 5 },
  2: { id: 5, name: '满减券', coupon_type: 'reward', money: '10.00', point: 80 },
  3: { id: 4, name: '红包', balance: '5.00', point: 500 },
}

test.each([
  ['goods', '1', '积分换好物 积累积分，兑换好物 更多 枸杞子'],
  ['coupons', '2', '积分换券 更多好券，帮你省钱 ￥10'],
  ['red packets', '3', '积分换红包 红包在手，省钱有道 ￥5'],
  ['nothing', '', '暂无积分商品'],
])('a mall with %s for points only has a shelf for that', async (_, offered, shown) => {
  const { text, shows } = openScreen(PointMall, '/promotionpages/point/list/list', {
    'pointexchange/api/goods/page': ({ type = '' }) => ({ list: type === offered ? [rewards[type]] : [] }),
  })
  await shows(shown)
  expect(text().match(/积分换|暂无积分商品/g)).toHaveLength(1)
})
