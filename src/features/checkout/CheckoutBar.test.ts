/*
 * The foot of the checkout is mounted with a few props at a time, to check how it words the sum
 * and when its button is disabled.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import CheckoutBar from './CheckoutBar.vue'

/** The foot of a checkout that can be submitted, with these changes. */
function show(changes: object) {
  const page = mount({
    render: () => h(CheckoutBar, { button: '提交订单', busy: false, money: '', ...changes }),
  })
  return page
}

// Beside points, a sum of 0.00 is left out, but 0 points are still named beside ￥5.00. With empty
// money the note stands where the sum would be.
test.each([
  ['共14件 合计：￥88.50', { num: 14, money: '88.50' }],
  ['共1件 定金：￥20.00', { num: 1, name: '定金：', money: '20.00' }],
  ['共2件 合计：200积分', { num: 2, points: 200, money: '0.00' }],
  ['共2件 合计：200积分+￥5.00', { num: 2, points: 200, money: '5.00' }],
  ['共1件 合计：0积分+￥5.00', { num: 1, points: 0, money: '5.00' }],
  ['共14件 (订单不得小于100元)', { num: 14, money: '', note: '(订单不得小于100元)' }],
])('the foot of a checkout reads "%s"', (text, shown) => {
  expect(show(shown).querySelector('p')?.textContent.replace(/\s+/g, ' ').trim()).toBe(text)
})

// Either flag disables the button by itself.
test.each([
  ['can be submitted', {}, false],
  ['can’t be submitted while it is too small', { disabled: true }, true],
  ['can’t be submitted twice', { busy: true }, true],
])('an order %s', (_, state, isDisabled) => {
  expect(show(state).querySelector('button')?.disabled).toBe(isDisabled)
})
