/*
 * Checks the heading of a bale and the line on its time, before, during and after it.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import BaleHead from './BaleHead.vue'

test.each([
  ['that hasn’t begun says so', false, 0, /^活动未开始$/],
  ['that runs shows the time left', true, Date.now() + 90_000_000, /^距离结束还剩\s*01天/],
  ['that is closed shows no time left', true, 0, /^$/],
])('a bale %s', (_, hasBegun, endsAt, time) => {
  const page = mount(BaleHead, { offer: '29.90元任选3件', hasBegun, endsAt })
  expect(page.querySelector('h2')?.textContent).toBe('以下商品29.90元任选3件')
  // A missing paragraph counts as empty text, which is what a closed bale must give.
  expect(page.querySelector('p')?.textContent.trim() ?? '').toMatch(time)
})
