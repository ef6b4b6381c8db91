/*
 * Checks the listeners that `followKeyboard` puts on the document, by sending events to a field in
 * a small page. `showForm` builds that page and has to run first in each test.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { followKeyboard } from './keyboard'

function showForm(html: string) {
  // The spy still adds the listeners, and remembers them so that they can be removed. Otherwise
  // they would also act in the next test.
  const listens = vi.spyOn(document, 'addEventListener')
  const page = document.body.appendChild(document.createElement('div'))
  page.innerHTML = html
  onTestFinished(() => {
    for (const [type, listener, options] of listens.mock.calls) {
      // The options are needed too: a capturing listener is only removed when `capture` matches.
      document.removeEventListener(type, listener, options)
    }
    page.remove()
  })
  followKeyboard()
  return page.querySelector('input') ?? expect.fail('no field')
}

test('the thin spaces of an iPhone’s keyboard are gone before the field reads its text', () => {
  const field = showForm('<input type="text">')
  const read: string[] = []
  // This listener is on the field itself, so it would read the spaces if the document's one didn't
  // run earlier, while capturing.
  field.addEventListener('compositionend', () => read.push(field.value))
  field.value = 'kang\u2006ning\u2006yao'
  field.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }))
  expect(read).toEqual(['kangningyao'])
})

test.each([
  ['without a form', '<input type="text">', false, true],
  ['while letters become characters', '<input type="text">', true, false],
  ['with a form that can be sent', '<form><input type="text"><button>搜索</button></form>', false, false],
  [
    'with a form that lacks something',
    '<form><input type="tel"><button disabled>登录</button></form>',
    false,
    true,
  ],
])('%s, the enter key puts the keyboard away or not', (_, html, isComposing, putsAway) => {
  const field = showForm(html)
  field.focus()
  expect(field.enterKeyHint === 'done').toBe(!field.form)
  // The event has to bubble to reach the listener on the document.
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', isComposing, bubbles: true }))
  expect(document.activeElement !== field).toBe(putsAway)
})
