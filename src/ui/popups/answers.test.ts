/*
 * Checks what the share sheet and the question report when their buttons are tapped. `open` mounts
 * either one and returns a lookup that finds a button by its text, and fails the test if there is
 * none.
 */
import { expect, test, vi } from 'vitest'
import { h, nextTick, ref, type Component } from 'vue'
import { mount } from '@tests/mount'
import ConfirmPopup from './confirm-popup.vue'
import ShareSheet from './share-sheet.vue'

function open(view: Component, props: () => object) {
  // `props` is called in every render, so a ref that it reads, such as `busy`, reaches the popup
  // with the next tick.
  const page = mount({ render: () => h(view, { show: true, ...props() }) })
  const button = (text: string) =>
    [...page.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === text) ??
    expect.fail(text)
  return button
}

test('only a user who asks for a poster gets one', () => {
  const closed = vi.fn()
  const button = open(ShareSheet, () => ({ onClose: closed }))
  button('取消分享').click()
  button('生成分享海报').click()
  // Cancelling closes the sheet without an argument. Only `true` stands for the wish for a poster.
  expect(closed.mock.calls).toEqual([[], [true]])
})

test('a question is answered by its two buttons, but can’t be agreed to again while that is at work', async () => {
  const answers: string[] = []
  const busy = ref(false)
  const button = open(ConfirmPopup, () => ({
    decline: '再想想',
    proceed: '兑换',
    busy: busy.value,
    onDecline: () => answers.push('no'),
    onProceed: () => answers.push('yes'),
  }))
  button('再想想').click()
  button('兑换').click()
  busy.value = true
  await nextTick()
  button('兑换').click()
  // The third tap came while `busy` was true and left no second `yes`.
  expect(answers).toEqual(['no', 'yes'])
})
