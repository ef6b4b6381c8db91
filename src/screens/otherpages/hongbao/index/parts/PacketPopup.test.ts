import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import PacketPopup from './PacketPopup.vue'

test.each([
  ['a friend', { head: 'friend.png' }, 1, ''],
  ['a friend without a picture', { head: '' }, 1, ''],
  ['the shop, with a sum', { money: '50' }, 0, '50元'],
])('a message from %s looks complete', (_, fields, heads, money) => {
  const page = mount(PacketPopup, { show: true, lines: ['瓜分', '红包'], action: '加入队伍', ...fields })
  expect(page.querySelectorAll('img')).toHaveLength(heads)
  expect(page.textContent.replace(/\s/g, '')).toBe(`瓜分红包${money}加入队伍`)
})
