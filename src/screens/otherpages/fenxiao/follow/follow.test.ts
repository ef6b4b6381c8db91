/*
 * Lists the goods that a distributor follows, where two entries share goods_id 3 and differ in
 * their specification. Each has to keep its own card, price and commission, and a tap has to open
 * that very specification.
 */
import { expect, test, vi } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Follow from './follow.vue'

test('each specification that a distributor follows is listed, with its own price and commission', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page, tap } = openScreen(Follow, '/otherpages/fenxiao/follow/follow', {
    'goodscollect/page': {
      list: [
        {
          goods_id: 3,
          sku_id: 31,
          sku_name: '枸杞子 250g',
          discount_price: '19.90',
          commission_money: '0.80',
        },
        {
          goods_id: 3,
          sku_id: 32,
          sku_name: '枸杞子 500g',
          discount_price: '36.00',
          commission_money: '1.50',
        },
        { goods_id: 4, sku_id: 41, sku_name: '菊花', discount_price: '9.00', commission_money: '0.00' },
      ],
    },
  })
  // White space is taken out, so the comparison doesn't depend on how the template is laid out.
  const cards = () =>
    [...page.querySelectorAll('article')].map(({ textContent }) => textContent.replace(/\s+/g, ''))
  // 菊花 has a commission of 0.00, so its card leaves out 赚 and the amount.
  await expect.poll(cards).toEqual(['枸杞子250g赚￥0.80￥19.90', '枸杞子500g赚￥1.50￥36.00', '菊花￥9.00'])
  await tap('枸杞子 500g')
  // The link carries sku_id 32. With the goods_id, both cards of goods 3 would lead to the same
  // place.
  await expect.poll(() => formatAddress(topScreen.value)).toBe('/pages/goods/detail/detail?sku_id=32')
})
