/*
 * Renders the view with hand-made load states and compares everything visible as one line of text.
 * No request is sent: a spy stands in for `load`, so a click on the retry button can be counted.
 * Data win over a failure and over loading, and loading wins over an old failure.
 */
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { mount } from '@tests/mount'
import { relaunch } from '@/platform/screens'
import { lostText } from '@/services/request'
import LoadView from './load-view.vue'
import type { Load } from './useLoad'

const cover = '加载中'

// Each row names only what differs from an idle state without data. An empty string is an answer,
// unlike `undefined`, so it shows the empty text.
test.each<[string, Partial<Load<string>>, shown: string]>([
  ['has data', { data: '订单' }, '订单'],
  ['has data and loads them again', { data: '订单', busy: true }, '订单'],
  ['has data that couldn’t be loaded again', { data: '订单', failure: lostText, lost: true }, '订单'],
  ['has an empty answer', { data: '' }, '暂无订单'],
  ['is loading', { busy: true }, cover],
  ['was refused', { failure: '订单不存在' }, '订单不存在 返回首页 重试'],
  ['was refused and tries again', { failure: '订单不存在', busy: true }, cover],
  ['got no answer', { failure: lostText, lost: true }, `${lostText} 重试`],
  ['needs a login', { needsLogin: true }, '请先登录 去登录'],
])('a screen that %s shows it', (_, state, shown) => {
  relaunch({ path: '/', query: {} })
  const again = vi.fn(() => Promise.resolve())
  const load = {
    data: undefined,
    failure: undefined,
    needsLogin: false,
    lost: false,
    busy: false,
    load: again,
  }
  const page = mount({
    render: () =>
      h(
        LoadView<string>,
        { load: { ...load, ...state }, empty: '暂无订单', isEmpty: (text: string) => !text },
        { default: ({ data }: { data: string }) => h('p', data) },
      ),
  })
  // The cover has no text of its own to compare, so it is found and reported by its label. The
  // other parts come in document order, which puts the reason before its buttons.
  const parts = [...page.querySelectorAll('p, button, [aria-label=加载中]')]
  expect(parts.map((part) => part.ariaLabel ?? part.textContent.trim()).join(' ')).toBe(shown)
  parts.find(({ textContent }) => textContent.trim() === '重试')?.dispatchEvent(new Event('click'))
  // A retry button, where there is one, comes last in the expected text, so the ending tells
  // whether the click could have reached `load`.
  expect(again).toHaveBeenCalledTimes(shown.endsWith('重试') ? 1 : 0)
})
