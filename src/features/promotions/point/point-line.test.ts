/*
 * Mounts the line of an ordered item and checks that its price is that of one piece, with the
 * number after it.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { pointOrder } from './contract'
import PointLine from './point-line.vue'

const goods = { type: 1, name: '弹性绷带', image: 'bandage.png', point: 300 }

test.each([
  ['points and money', { ...goods, pay_type: 1, price: '2.90' }, /300积分\+￥2\.90\s*x2$/, /bandage/],
  ['points, where the money is 0', { ...goods, pay_type: 1, price: '0.00' }, /300积分\s*x2$/, /bandage/],
  ['points alone', { type: 2, name: '满减券', point: 300 }, /满减券\s*x2$/, /coupon/],
])(
  'what is ordered for %s shows its price for one piece, and the number',
  (_, exchange_info, text, picture) => {
    // The total of 600 differs from the 300 of one piece, so a line showing the total would fail.
    const proposal = readAs({ exchange_info, num: 2, point: 600 }, pointOrder.payment.data)
    const page = mount(PointLine, { proposal })
    // The patterns end in `$`, so nothing may follow the number, and money of '0.00' can't slip in
    // before it.
    expect(page.textContent.trim()).toMatch(text)
    expect(page.querySelector('img')?.src).toMatch(picture)
  },
)
