import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { noGoods } from '@/features/goods/contract'
import OfferCards from './OfferCards.vue'

test.each([1, 2, 3])('in style %i, each card has its own price and opens its own goods', (layout) => {
  const goods = ['枸杞子', '菊花'].map((goods_name, index) => ({ ...noGoods, sku_id: index + 1, goods_name }))
  const open = vi.fn()
  const prices = ({ sku_id }: { sku_id: number }) => [{ price: `￥${sku_id}.00` }]
  const page = mount(OfferCards, { goods, layout, prices, onOpen: open })
  const cards = [...page.querySelectorAll('article')]
  expect(cards.map(({ textContent }) => textContent.replace(/\s+/g, ''))).toEqual([
    expect.stringContaining('枸杞子￥1.00'),
    expect.stringContaining('菊花￥2.00'),
  ])
  cards[1]?.querySelector('button')?.click()
  expect(open.mock.calls).toEqual([[goods[1]]])
})
