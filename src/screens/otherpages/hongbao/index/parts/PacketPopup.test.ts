import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import PacketPopup from './PacketPopup.vue'

test.each([
  ['from a friend shows the friend’s picture', { head: 'friend.png' }, 1, ''],
  ['from a friend without a picture shows the default one', { head: '' }, 1, ''],
  ['from the shop shows the sum, and no picture', { money: '50' }, 0, '50元'],
])('a red packet %s', (_, fields, heads, money) => {
  const page = mount(PacketPopup, { show: true, lines: ['瓜分', '红包'], action: '加入队伍', ...fields })
  expect(page.querySelectorAll('img')).toHaveLength(heads)
  expect(page.textContent.replace(/\s/g, '')).toBe(`瓜分红包${money}加入队伍`)
})
