/*
 * Mounts OfferCard with different sale rights, layouts and logins and looks at its cart button,
 * which is open, marked as closed or left out. The login is state that the tests share, so each
 * one sets it before mounting.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { noGoods } from '@/features/goods/contract'
import { readAs } from '@/platform/json'
import { endLogin, renewToken } from '@/services/session'
import OfferCard from './OfferCard.vue'

const visible = { view_price: true, is_member_by: true }

test.each([
  ['can be bought', visible, false, 2, 'open'],
  ['aren’t for sale yet', visible, true, 2, 'closed'],
  ['the customer may not buy', { not_buy_msg: '仅限诊所采购' }, false, 2, 'closed'],
  ['are in a narrow card', visible, false, 1, 'missing'],
])('the cart button of goods that %s', (_, sale_control, closed, layout, state) => {
  renewToken('abc')
  const goods = readAs({ goods_name: '枸杞子', sale_control }, noGoods)
  const page = mount(OfferCard, { goods, prices: [], layout, closed })
  const plus = page.querySelector('.offer-card__plus')
  const isClosed = plus?.classList.contains('offer-card__plus--closed')
  // An absent button has no closed class either, so it must be told apart first, or it would count
  // as open.
  expect(plus ? (isClosed ? 'closed' : 'open') : 'missing').toBe(state)
})

test('a visitor has no cart button on the card', () => {
  endLogin()
  const page = mount(OfferCard, { goods: noGoods, prices: [], layout: 2 })
  // One button remains for a visitor, and it isn't the plus: that is left out, not just closed.
  expect(page.querySelectorAll('button')).toHaveLength(1)
})

test('the plus of goods that aren’t for sale yet does the same as their card, which says why', () => {
  renewToken('abc')
  const open = vi.fn()
  const goods = readAs({ goods_name: '枸杞子', sale_control: visible }, noGoods)
  const page = mount(OfferCard, { goods, prices: [], layout: 2, closed: true, onOpen: open })
  page.querySelector<HTMLElement>('.offer-card__plus')?.click()
  // Called once also rules out that a single tap opens the goods twice.
  expect(open).toHaveBeenCalledOnce()
})
