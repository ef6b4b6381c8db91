/*
 * Mounts OfferCards with goods and a callback that gives the prices of each. One test goes through
 * the three layouts to see that the name, the price and the tap of a card belong to the same
 * goods. The other changes the props of a mounted list and expects its cards to follow.
 */
import { expect, test, vi } from 'vitest'
import { h, nextTick, shallowRef } from 'vue'
import { mount } from '@tests/mount'
import { noGoods } from '@/features/goods/contract'
import { renewToken } from '@/services/session'
import OfferCards from './OfferCards.vue'

test.each([1, 2, 3])('in style %i, each card has its own price and opens its own goods', (layout) => {
  // The price is made from sku_id, so a mix-up would be visible: 菊花 has id 2 and must read ￥2.00.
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

test('a card on an open screen shows the new price of its goods, and the end of their sale', async () => {
  // The login is needed for the card to have a cart button at all.
  renewToken('abc')
  const state = shallowRef({ price: '￥登录可见', closed: false })
  const page = mount({
    render: () =>
      h(OfferCards, {
        goods: [{ ...noGoods, sku_id: 1 }],
        layout: 2,
        closed: state.value.closed,
        prices: () => [{ price: state.value.price }],
      }),
  })
  // A shallowRef reacts only when its whole value is replaced, so changing a field of it would
  // render nothing new.
  state.value = { price: '￥8.00', closed: true }
  await nextTick()
  expect(page.querySelector('.offer-card__price')?.textContent.trim()).toBe('￥8.00')
  expect(page.querySelectorAll('.offer-card__plus--closed')).toHaveLength(1)
})
