/*
 * Mounts a card to check that its explaining button depends on the remark, and that `colour`
 * reaches the background: hex 12, 34, 56 are 18, 52, 86.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import CustomerCard from './customer-card.vue'

test.each([
  ['全场包邮', 1],
  ['', 0],
])('a card with the remark "%s" has %i buttons that explain it', (remark, count) => {
  const page = mount(CustomerCard, { card: { level_name: '铂金采购卡', remark }, colour: '#123456' })
  expect(page.querySelectorAll('[aria-label=客户卡说明]')).toHaveLength(count)
  expect(page.querySelector('article')?.style.backgroundColor).toBe('rgb(18, 52, 86)')
})
