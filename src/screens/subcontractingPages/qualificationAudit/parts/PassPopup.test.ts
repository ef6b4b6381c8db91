/*
 * Mounts the popup with three scopes, taps its buttons one after another by their text, and checks
 * what reaches `pass` and `onClose`.
 */
import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import PassPopup from './PassPopup.vue'

/** Opens the popup and taps these buttons. */
async function tap(names: string[]) {
  const pass = vi.fn(() => Promise.resolve(true))
  const onClose = vi.fn()
  const scopes = ['中药饮片', '中成药', '医疗器械'].map((name, index) => ({ name, type_id: index + 1 }))
  mount(PassPopup, { show: true, scopes, pass, onClose })
  for (const name of names) {
    // A tap can re-render the popup, so the buttons are looked up again after the next tick.
    await nextTick()
    const buttons = [...document.querySelectorAll('button')]
    buttons.find(({ textContent }) => textContent.trim() === name)?.click()
  }
  return { pass, onClose }
}

test('a certificate only grants the scopes that are still chosen at the end', async () => {
  const { pass } = await tap(['中药饮片', '中成药', '医疗器械', '中药饮片', '确定'])
  // The ids are index + 1. Scope 1 is tapped twice and so no longer chosen, which leaves 2 and 3,
  // joined by a comma.
  expect(pass).toHaveBeenCalledExactlyOnceWith('2,3')
})

test('a salesman who closes the choice of scopes decides nothing', async () => {
  const { pass, onClose } = await tap(['中药饮片', '取消'])
  expect(pass).not.toHaveBeenCalled()
  expect(onClose).toHaveBeenCalledOnce()
})
