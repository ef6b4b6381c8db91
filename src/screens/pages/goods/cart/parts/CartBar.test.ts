/*
 * Mounts the foot of the cart with a few changed props for each case, and checks its whole text
 * and whether its button can be used.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import CartBar from './CartBar.vue'

const usual = {
  all: false,
  count: 12,
  money: '106.40',
  isFound: false,
  hints: [],
  isAction: false,
  busy: false,
}

// Ordering needs a count above 0 and no work in progress. With `isAction` the button deletes
// instead, and stays enabled at a count of 0.
test.each([
  [{}, '全选购物车合计￥106.40结算(12)', true],
  [{ isFound: true, hints: ['', '再买5元减10元'] }, '再买5元减10元全选搜索结果合计￥106.40结算(12)', true],
  [{ count: 0, money: '' }, '全选结算(0)', false],
  // The customer can order while the sum is unknown.
  [{ money: '' }, '全选结算(12)', true],
  [{ busy: true }, '全选购物车合计￥106.40结算(12)', false],
  [{ isAction: true, count: 0 }, '全选删除', true],
])('the foot of a cart with %j says "%s"', (props, text, isEnabled) => {
  const page = mount(CartBar, { ...usual, ...props })
  expect(page.textContent.replace(/\s/g, '')).toBe(text)
  expect(page.querySelector('button')?.matches(':enabled')).toBe(isEnabled)
})
