/*
 * Renders numbered cards through CardStrip and reads back its strips. With changeType 2 there is
 * one for each page, while changeType 1 is checked by the class of its row.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { mount } from '@tests/mount'
import CardStrip from './CardStrip.vue'

function show(count: number, changeType: number) {
  const cards = Array.from({ length: count }, (_, index) => index + 1)
  const page = mount({
    render: () =>
      h(CardStrip<number>, { cards, changeType }, { default: ({ card }: { card: number }) => `${card} ` }),
  })
  return [...page.querySelectorAll('.card-strip')]
}

test('cards are on pages of three, and the last page has the rest', () => {
  expect(show(7, 2).map(({ textContent }) => textContent)).toEqual(['1 2 3 ', '4 5 6 ', '7 '])
})

test('three cards fill a row, and more of them show that it scrolls', () => {
  const isLong = (count: number) => show(count, 1)[0]?.classList.contains('card-strip--long')
  // The edge is at three: a row of 3 has no --long class, a row of 4 has it.
  expect([3, 4].map(isLong)).toEqual([false, true])
})
