import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import BaleHead from './BaleHead.vue'

test.each([
  ['hasn’t begun', false, 0, /^活动未开始$/],
  ['runs', true, Date.now() + 90_000_000, /^距离结束还剩\s*01天/],
  ['is over', true, 0, /^$/],
])('the head of a bale that %s says so', (_, hasBegun, endsAt, time) => {
  const page = mount(BaleHead, { offer: '29.90元任选3件', hasBegun, endsAt })
  expect(page.querySelector('h2')?.textContent).toBe('以下商品29.90元任选3件')
  expect(page.querySelector('p')?.textContent.trim() ?? '').toMatch(time)
})
