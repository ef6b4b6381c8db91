/*
 * Runs openShareSheet against a fake navigator.share that gives prepared answers in turn, then
 * checks the result, the extra taps asked for and the calls made.
 */
import { expect, test, vi } from 'vitest'
import { supply } from '@tests/supply'
import { openShareSheet } from './shareSheet'

const closed = new DOMException('', 'AbortError')
/** The sheet only opens soon after a tap. */
const tooLate = new DOMException('', 'NotAllowedError')

test.each([
  ['shares', [undefined], true, 0],
  ['closes the sheet', [closed], false, 0],
  ['shares after one more tap', [tooLate, undefined], true, 1],
  ['closes the sheet after one more tap', [tooLate, closed], false, 1],
])('a user who %s', async (_, answers, isShared, taps) => {
  // Takes the next answer off the row's list: [tooLate, undefined] refuses the first call and
  // resolves the second.
  const share = vi.fn(() => {
    const error = answers.shift()
    return error ? Promise.reject(error) : Promise.resolve()
  })
  supply(navigator, { canShare: () => true, share })
  const askForTap = vi.fn(() => Promise.resolve(true))
  const data = { title: '感冒灵颗粒', url: 'https://a.cn/' }
  expect(await openShareSheet(data, askForTap)).toBe(isShared)
  expect(askForTap).toHaveBeenCalledTimes(taps)
  // The first call needs no extra tap, so there is one call more than taps.
  expect(share.mock.calls).toEqual(Array(taps + 1).fill([data]))
})
