import { expect, onTestFinished, test, vi } from 'vitest'
import { endGuard, guardTaps, isGuarded } from './tapGuard'

test('taps have no effect until the user has stopped tapping, and the popup has stopped moving', () => {
  vi.useFakeTimers()
  const popup = document.body.appendChild(document.createElement('div'))
  onTestFinished(() => {
    popup.remove()
    vi.runAllTimers()
    vi.useRealTimers()
  })
  for (let taps = 0; taps < 3; taps++) {
    guardTaps()
    vi.advanceTimersByTime(300)
    expect(isGuarded.value).toBe(true)
  }
  vi.advanceTimersByTime(1000)
  expect(isGuarded.value).toBe(false)

  // After a swipe, the next touch counts sooner.
  guardTaps()
  endGuard()
  vi.advanceTimersByTime(300)
  expect(isGuarded.value).toBe(false)

  // On a question, it was a tap that slipped.
  popup.className = 'modal'
  guardTaps()
  endGuard()
  vi.advanceTimersByTime(300)
  expect(isGuarded.value).toBe(true)

  // As Vue marks a popup that hasn't begun to slide in.
  popup.className = 'van-popup van-popup-slide-bottom-enter-from'
  guardTaps()
  vi.advanceTimersByTime(3000)
  expect(isGuarded.value).toBe(true)
  popup.className = 'van-popup'
  vi.advanceTimersByTime(1000)
  expect(isGuarded.value).toBe(false)
})
