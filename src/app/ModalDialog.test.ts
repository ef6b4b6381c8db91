/*
 * Checks that a dialog settles the promise of `showModal` by button or by key, and how it is
 * labelled for screen readers. `ask` opens the question and mounts its dialog, the test then acts
 * on the page, and the promise tells the answer.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { modals, showModal } from '@/platform/dialogs/dialogs'
import ModalDialog from './ModalDialog.vue'

/** Asks a question, and returns what it shows. */
function ask(options: Parameters<typeof showModal>[0]) {
  // Not awaited, because it settles once the dialog is answered.
  const answer = showModal(options)
  const modal = modals.at(-1) ?? expect.fail('no question')
  const page = mount(ModalDialog, { modal })
  const buttons = [...page.querySelectorAll('button')]
  return { answer, page, buttons, names: buttons.map(({ textContent }) => textContent.trim()) }
}

test.each([
  ['取消', false],
  ['删除', true],
  ['Escape', false],
  ['Enter', true],
])('a question that is answered by “%s” is agreed to: %s', async (way, agrees) => {
  const { answer, page, buttons, names } = ask({ title: '删除地址', confirmText: '删除' })
  expect(names).toEqual(['取消', '删除'])
  // For a key, `indexOf` gives -1 and `button` is undefined, so the keydown event is sent instead.
  const button = buttons[names.indexOf(way)]
  if (button) button.click()
  else page.querySelector('[role=dialog]')?.dispatchEvent(new KeyboardEvent('keydown', { key: way }))
  expect(await answer).toBe(agrees)
  // `modals` is shared by the tests, so an answered question has to leave it.
  expect(modals).toHaveLength(0)
})

test('a message has one button, and is read as a whole by screen readers', async () => {
  const { answer, page, buttons, names } = ask({ title: '提示', content: '门店已打烊', showCancel: false })
  expect(names).toEqual(['确定'])
  const dialog = page.querySelector('[role=dialog]') ?? expect.fail('no dialog')
  // Follows the id in `aria-describedby`, so the test fails if the reference leads nowhere.
  const description = page.querySelector(`#${dialog.getAttribute('aria-describedby')}`)
  expect([dialog.ariaLabel, description?.textContent]).toEqual(['提示', '门店已打烊'])
  buttons[0]?.click()
  expect(await answer).toBe(true)
})
