/*
 * Mounts the tag for each status and checks its text and the modifier in its class name, which is
 * absent until the withdrawal has ended.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import WithdrawalStatus from './withdrawal-status.vue'

test.each([
  [0, '待审核', undefined],
  [1, '待转账', undefined],
  [2, '已转账', 'paid'],
  [-1, '已拒绝', 'refused'],
  [-2, '转账失败', 'refused'],
])('only the end of a withdrawal stands out (%i)', (status, status_name, look) => {
  const tag = mount(WithdrawalStatus, { withdrawal: { status, status_name } }).querySelector('span')
  expect(tag?.textContent.trim()).toBe(status_name)
  // Takes the word after the first `--`, or undefined if there is none.
  expect(/--(\w+)/.exec(tag?.className ?? '')?.[1]).toBe(look)
})
