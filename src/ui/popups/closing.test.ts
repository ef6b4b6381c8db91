/*
 * Checks by which ways each popup can be closed, and which screen's back key it takes. The table
 * tries the same seven ways on every popup and compares those that worked with the expected ones,
 * so a way too many fails just like a missing one. The last test opens a popup on a screen that is
 * already covered.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick, ref, type Component } from 'vue'
import { mount } from '@tests/mount'
import { back, handleBack, push, relaunch } from '@/platform/screens'
import { isGuarded } from '@/platform/tapGuard'
import BottomSheet from './bottom-sheet.vue'
import ConfirmPopup from './confirm-popup.vue'
import InfoSheet from './info-sheet.vue'
import PromptPopup from './prompt-popup.vue'
import ShareSheet from './share-sheet.vue'
import TextSheet from './text-sheet.vue'

const sheet = { label: '说明', heading: true }
const untitled = { label: '说明', closable: true }
const question = { title: '提示', decline: '取消', proceed: '确定' }

test.each<[name: string, Component, props: object, event: string, ways: string]>([
  ['a sheet', BottomSheet, sheet, 'onUpdate:show', 'outside Escape back 关闭'],
  ['a sheet without a heading', BottomSheet, untitled, 'onUpdate:show', 'outside Escape back 关闭'],
  ['an explanation', InfoSheet, { heading: '说明' }, 'onUpdate:show', 'outside Escape back 关闭 确定'],
  ['a text', TextSheet, { label: '说明', text: '' }, 'onClose', 'outside Escape back 关闭'],
  ['the ways to share', ShareSheet, {}, 'onClose', 'outside Escape back 关闭 取消分享'],
  ['a prompt', PromptPopup, { label: '提示', closeButton: 'corner' }, 'onDismiss', 'Escape back 关闭'],
  ['a forced prompt', PromptPopup, { label: '提示', forced: true }, 'onDismiss', ''],
  ['a question', ConfirmPopup, question, 'onDecline', 'Escape back 取消'],
])(
  '%s takes no taps that were meant for what it covers, and can be closed by these ways alone',
  async (_, view, props, event, ways) => {
    const closed = vi.fn()
    // An earlier popup may have left the guard on. It is reset so that `true` below can only come
    // from this one.
    isGuarded.value = false
    // `show` stays true whatever the popup reports, so all seven ways can be tried on one mounted
    // popup. The event is a computed key because the popups report their closing under different
    // names.
    const page = mount(view, { show: true, ...props, [event]: closed })
    expect(isGuarded.value).toBe(true)
    await nextTick()
    const dialog = page.querySelector('[role=dialog]')
    // Buttons without a text are found by their label. If there is no such button, nothing is
    // clicked, and the way counts as one that doesn't close.
    const button = (name: string) =>
      [...page.querySelectorAll('button')].find(
        (each) => (each.ariaLabel ?? each.textContent.trim()) === name,
      )
    // `filter` keeps this order, so the `ways` in the table have to be written in the same one.
    const taken = ['outside', 'Escape', 'back', '关闭', '确定', '取消', '取消分享'].filter((way) => {
      closed.mockClear()
      if (way === 'outside') page.querySelector<HTMLElement>('.van-overlay')?.click()
      else if (way === 'Escape') dialog?.dispatchEvent(new KeyboardEvent('keydown', { key: way }))
      else if (way === 'back') handleBack()
      else button(way)?.click()
      // A count of 0 drops the way from the list.
      return closed.mock.calls.length
    })
    expect(taken.join(' ')).toBe(ways)
  },
)

test('a popup that opens on a screen below leaves the back key to the screen on top', async () => {
  relaunch({ path: '/a', query: {} })
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const show = ref(false)
  const closed = vi.fn()
  // The popup is set up while `/a` is on top but shown only after `/b` has covered it. It has to
  // hold the back key for the screen it belongs to, not for the one on top when it opens.
  mount({ render: () => h(PromptPopup, { show: show.value, label: '提示', onDismiss: closed }) })
  push({ path: '/b', query: {} })
  show.value = true
  await nextTick()
  // `false` means that nobody took the key. Once `/b` is gone, the same call returns `true` and
  // closes the popup.
  expect([handleBack(), closed.mock.calls.length]).toEqual([false, 0])
  back()
  expect([handleBack(), closed.mock.calls.length]).toEqual([true, 1])
})
