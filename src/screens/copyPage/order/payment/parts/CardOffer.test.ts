/*
 * Mounts the offer of a customer card with and without the card among the choices, and checks its
 * text and what a tap reports. The first button is the card itself, and the buttons after it are
 * the terms, which are there just while the card is chosen.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { noChoices } from '@/features/checkout/choices'
import { ordinaryOrder, type OrderCreateData } from '@/features/checkout/contract'
import { readAs } from '@/platform/json'
import CardOffer from './CardOffer.vue'

const recommend_member_card = {
  level_name: '铂金采购卡',
  discount_money: '12.5',
  charge_rule: { month: '19.90', year: '168.00' },
}

test.each([
  ['without the card', {}, [], 1],
  ['with the card', { is_open_card: 1, member_card_unit: 'year' }, ['月卡 ￥19.9/月', '年卡 ￥168/年 ✓'], 0],
])('an order %s offers terms that fit, and a tap on the card changes that', (_, chosen, terms, next) => {
  const choose = vi.fn<(changes: Partial<OrderCreateData>) => void>()
  const proposal = readAs({ pay_money: '88.50', recommend_member_card }, ordinaryOrder.payment.data)
  const page = mount(CardOffer, { proposal, choices: { ...noChoices, ...chosen }, onChoose: choose })
  const [card, ...others] = page.querySelectorAll('button')
  expect(card?.textContent.replace(/\s+/g, '')).toBe('开通铂金采购卡本单预计可省12.50元')
  const isPressed = (button: Element) => button.getAttribute('aria-pressed') === 'true'
  expect(others.map((term) => `${term.textContent.trim()}${isPressed(term) ? ' ✓' : ''}`)).toEqual(terms)
  card?.click()
  // The exact match means that the tap reports nothing but the new state of the card: 1 if it was
  // not chosen, 0 if it was. The term is not part of that change.
  expect(choose).toHaveBeenCalledExactlyOnceWith({ is_open_card: next })
})
