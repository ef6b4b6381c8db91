/*
 * Checks that a text is still copied through execCommand when navigator.clipboard is missing or
 * refuses. The textarea exists only during the copy, so the fake execCommand records at that
 * moment what is selected and which dialog surrounds it.
 */
import { expect, onTestFinished, test } from 'vitest'
import { supply } from '@tests/supply'
import { copyText } from './clipboard'

/** The older way to copy, which may work or not. Returns the copied texts, each with the popup that it was copied in. */
function supplyOlderWay(works = true) {
  const copied: [string | undefined, Element | null | undefined][] = []
  supply(document, {
    execCommand() {
      const area = document.querySelector('textarea')
      // Reads the selection, not the whole value: a textarea that wasn't selected would not give
      // the full text.
      const text = area?.value.slice(area.selectionStart, area.selectionEnd)
      copied.push([text, area?.closest('[role=dialog]')])
      return works
    },
  })
  return copied
}

test.each([true, false])(
  'without the newer way, a text is copied by the older one, if that works: %s',
  async (works) => {
    const copied = supplyOlderWay(works)
    const text = '康宁大药房\n建国路 8 号'
    expect(await copyText(text)).toBe(works)
    // null means that the textarea was outside any dialog; undefined would mean that there was no
    // textarea.
    expect(copied).toEqual([[text, null]])
    expect(document.querySelector('textarea')).toBeNull()
  },
)

test('a text can be copied in a popup, although the popup takes the focus back from anything outside it', async () => {
  const popup = document.body.appendChild(document.createElement('div'))
  onTestFinished(() => popup.remove())
  popup.role = 'dialog'
  popup.innerHTML = '<button>复制</button>'
  // The copy finds the dialog through the focused element, so something inside the popup needs the
  // focus first.
  popup.querySelector('button')?.focus()
  const copied = supplyOlderWay()
  expect(await copyText('8017')).toBe(true)
  expect(copied).toEqual([['8017', popup]])
})

test('a text is also copied where the browser has the newer way, but refuses it', async () => {
  // A rejected promise has to end in the same fallback as a missing clipboard.
  const writeText = () => Promise.reject(new DOMException('', 'NotAllowedError'))
  supply(navigator, { clipboard: { writeText } })
  const copied = supplyOlderWay()
  expect(await copyText('8017')).toBe(true)
  expect(copied).toEqual([['8017', null]])
})
