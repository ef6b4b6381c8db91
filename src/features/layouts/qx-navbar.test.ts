/*
 * Mounts the navigation bar with different global settings and reads the inline style it gets, for
 * the colour of its title and for the picture behind it.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { parseAddress, relaunch } from '@/platform/screens'
import { noGlobal } from './contract'
import QxNavbar from './qx-navbar.vue'

test.each([
  ['', '', false],
  ['#FFF', '', false],
  ['', ' white ', false],
  ['#1264c8', '#2070c0', false],
  ['rgb(18, 100, 200)', '#1264c8', false],
  ['#1264c8', '', true],
  ['#ff454f', '#222222', true],
])('on a bar in “%s”, a title in “%s” keeps its colour: %s', (topNavColor, textNavColor, stays) => {
  relaunch(parseAddress('/pages/index/index/index'))
  const page = mount(QxNavbar, { globalS: { ...noGlobal, topNavColor, textNavColor } })
  const color = page.querySelector<HTMLElement>('.navbar')?.style.color
  // jsdom turns a hex colour into `rgb(…)`, so this start means that a fixed colour was set.
  // `#1264c8` and `rgb(18, 100, 200)` are the same colour, so that title would vanish.
  expect(color?.startsWith('rgb')).toBe(stays)
})

test.each([true, false])('a page’s picture is behind its bar if the staff want that: %s', (topNavbg) => {
  relaunch(parseAddress('/pages/index/index/index'))
  const globalS = { ...noGlobal, topNavbg, bgUrl: 'upload/a.png' }
  const bar = mount(QxNavbar, { globalS }).querySelector<HTMLElement>('.navbar')
  expect(bar?.style.backgroundImage.includes('a.png')).toBe(topNavbg)
})
