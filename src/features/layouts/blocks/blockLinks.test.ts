/*
 * Taps the buttons of several link blocks and notes where each one leads. A table row supplies a
 * mounted block and the expected pairs of text and address. Settings pass through `readAs` with
 * the block's own schema, and the result of a tap is read from the shared `topScreen`.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import { formatAddress, parseAddress, relaunch, topScreen } from '@/platform/screens'
import DiyGraphicNav from './diy-graphic-nav.vue'
import DiyNotice from './diy-notice.vue'
import DiySearch from './diy-search.vue'
import DiyTextNav from './diy-text-nav.vue'
import DiyText from './diy-text.vue'

const list = ['心脑', '肠胃'].map((title, index) => ({
  title,
  link: { wap_url: `/pages/goods/list/list?category_id=${index + 1}` },
}))
/**
 * Index 0 gives category 1 and index 1 gives category 2, each after the title of its entry.
 */
const own = ['心脑 /pages/goods/list/list?category_id=1', '肠胃 /pages/goods/list/list?category_id=2']

test.each([
  ['menu', () => mount(DiyGraphicNav, { value: readAs({ list }, blockSettings.GraphicNav) }), own],
  ['row of links', () => mount(DiyTextNav, { value: readAs({ list }, blockSettings.TextNav) }), own],
  ['text', () => mount(DiyText, { value: readAs({ list }, blockSettings.Text) }), own],
  ['notice', () => mount(DiyNotice, { value: readAs({ list }, blockSettings.Notice) }), own],
  [
    'search box',
    () => mount(DiySearch, { value: readAs({}, blockSettings.Search) }),
    ['搜索商品 /otherpages/goods/search/search'],
  ],
])('each part of a %s leads where it says', (_, show, places) => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  vi.stubGlobal('CSS', { supports: () => true })
  // The open screens are shared state that outlives a test, so they are reset even when an
  // expectation fails.
  onTestFinished(() => relaunch(parseAddress('/')))
  const buttons = [...show().querySelectorAll<HTMLElement>('.plain-button')]
  const found = buttons.map((button) => {
    // Starting from the home page before each tap keeps a dead button from passing with the
    // address that the former one opened.
    relaunch(parseAddress('/pages/index/index/index'))
    button.click()
    return `${button.textContent.trim()} ${formatAddress(topScreen.value)}`
  })
  expect(found).toEqual(places)
})
