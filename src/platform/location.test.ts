/*
 * Checks what a phone's answer to a position request becomes: coordinates, 'refused' or undefined.
 * Each test first replaces `navigator.geolocation` through the helper and only then calls
 * `getLocation`. Dialogs are watched and answered through the shared `modals` list, as a user
 * would do it.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { supply } from '@tests/supply'
import { modals } from './dialogs/dialogs'
import { getLocation } from './location'

const place = { latitude: 30.27, longitude: 120.14 }
/** As browsers number them. */
const [refused, unknown] = [1, 2]

/** A phone that answers with its place, with an error or not at all. A native shell can open the system's settings. */
function usePhone(answer: typeof place | number | undefined, inShell = false) {
  const openSettings = vi.fn()
  function getCurrentPosition(found: (position: object) => void, failed: (error: object) => void) {
    // The three kinds of answer take three ways: a number fails with that code, a place succeeds,
    // and undefined calls neither callback, so the request hangs.
    if (typeof answer === 'number') failed({ code: answer, PERMISSION_DENIED: refused })
    else if (answer) found({ coords: answer })
  }
  supply(navigator, { geolocation: { getCurrentPosition } })
  // Already granted, so no explanation comes up first and the only dialog is the one after the
  // refusal.
  const permissions = { isGranted: () => Promise.resolve(true), openSettings }
  if (inShell) window.appShell = { versionCode: 1, installPackage: vi.fn(), restart: vi.fn(), permissions }
  onTestFinished(() => void delete window.appShell)
  return openSettings
}

test.each([
  ['knows its place', place, place],
  ['may not tell it', refused, 'refused'],
  ['doesn’t know it', unknown, undefined],
])('a phone that %s', async (_, answer, result) => {
  usePhone(answer)
  expect(await getLocation()).toEqual(result)
  expect(modals).toHaveLength(0)
})

test('a user who has refused the app the phone’s place is led to the settings', async () => {
  const openSettings = usePhone(refused, true)
  expect(await getLocation()).toBe('refused')
  // `getLocation` doesn't wait for this dialog, so it may open after the result is there.
  await expect.poll(() => modals[0]?.content).toContain('定位')
  modals[0]?.answer(true)
  await expect.poll(() => openSettings.mock.calls.length).toBe(1)
})

test('a browser that never says what the user has decided doesn’t keep the screen waiting for ever', async () => {
  // Has to come before `getLocation`, whose time limit would otherwise run on the real clock.
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  usePhone(undefined)
  const found = vi.fn()
  void getLocation().then(found)
  // The user may need a while for the browser's question.
  await vi.advanceTimersByTimeAsync(20_000)
  expect(found).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(60_000)
  // One call with undefined, which is not the same as no call.
  expect(found.mock.calls).toEqual([[undefined]])
})
