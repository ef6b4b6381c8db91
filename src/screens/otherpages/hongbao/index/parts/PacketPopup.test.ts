/*
 * Mounts the popup by itself and compares its pictures and its whole text with what the props call
 * for.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { noImages } from '@/services/siteConfig'
import { mount } from '@tests/mount'
import PacketPopup from './PacketPopup.vue'

// An empty `head` still yields a picture, a missing one yields none.
test.each([
  ['from a friend shows the friend’s picture', { head: 'friend.png' }, ['friend.png'], ''],
  ['from a friend without a picture shows the default one', { head: '' }, ['nobody.png'], ''],
  ['from the shop shows the sum, and no picture', { money: '50' }, [], '50元'],
])('a red packet %s', (_, fields, heads, money) => {
  // Gives the default picture a known name, to tell it from the friend's.
  vi.spyOn(appState, 'defaultImages', 'get').mockReturnValue({ ...noImages, default_headimg: 'nobody.png' })
  const page = mount(PacketPopup, { show: true, lines: ['瓜分', '红包'], action: '加入队伍', ...fields })
  expect([...page.querySelectorAll('img')].map(({ src }) => src.split('/').at(-1))).toEqual(heads)
  expect(page.textContent.replace(/\s/g, '')).toBe(`瓜分红包${money}加入队伍`)
})
