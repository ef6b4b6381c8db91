/*
 * Mounts the link button with one set of props after another and expects a `button` to be drawn
 * where there is a target or an action, and none otherwise.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { noLink } from '@/services/link'
import LinkButton from './link-button.vue'

test.each([
  ['a screen', { link: { ...noLink, wap_url: '/pages/order/list/list' } }, true],
  ['a mini program', { link: { ...noLink, appid: 'wx1' } }, true],
  ['a phone number', { link: { ...noLink, mobile: '400-820-1234' } }, true],
  ['an action', { action: vi.fn() }, true],
  ['nothing', { link: noLink }, false],
  ['nothing at all', {}, false],
])('what leads to %s can be tapped: %s', (_, props, leads) => {
  expect(mount(LinkButton, props).querySelector('button') !== null).toBe(leads)
})
