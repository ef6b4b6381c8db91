/*
 * Checks how many pictures a group shows and which sign follows them.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import StackedHeads from './StackedHeads.vue'

// Five pictures are the limit: 6 members give 5 and an ellipsis, exactly 5 give no sign.
test.each([
  ['with a free place', 2, true, 2, '+'],
  ['that is complete', 5, false, 5, ''],
  ['with more members than there is room for', 6, false, 5, '…'],
])('a group %s shows its first members', (_, count, isForming, heads, mark) => {
  const page = mount(StackedHeads, {
    members: Array.from({ length: count }, () => ({ headimg: '' })),
    isForming,
  })
  expect([page.querySelectorAll('img').length, page.textContent.trim()]).toEqual([heads, mark])
})
