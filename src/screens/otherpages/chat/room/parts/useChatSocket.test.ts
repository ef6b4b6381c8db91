/*
 * Drives the chat connection with fake timers and a fake `WebSocket`, so that silence, breaks and
 * pauses take no real time. Each attempt to connect adds a `Line` to `Line.all`, whose length
 * therefore tells how often the code has connected. The tests speak for the shop with `bring` and
 * break a connection with `close`, then move the clock and look at the pings and the listener's
 * calls.
 */
import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { config } from '@/services/config'
import { useChatSocket } from './useChatSocket'

/** A connection whose other end is the test. */
class Line extends EventTarget {
  /**
   * `isOpen` compares with `WebSocket.OPEN`, which is read from this class here. Without it,
   * `bound` would never reset the count of failures.
   */
  static OPEN = 1
  static all: Line[] = []
  readyState = 1
  send = vi.fn()
  constructor() {
    super()
    Line.all.push(this)
  }
  close() {
    this.readyState = 3
    this.dispatchEvent(new Event('close'))
  }
  bring = (frame: unknown) =>
    this.dispatchEvent(
      new MessageEvent('message', { data: typeof frame === 'string' ? frame : JSON.stringify(frame) }),
    )
}

const listener = { opened: vi.fn(), received: vi.fn(), failed: vi.fn() }
let scope: ReturnType<typeof effectScope>

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', Line)
  Line.all = []
  scope = effectScope()
})
afterEach(() => {
  // Removes the `online` listener, so that a connection of an earlier test doesn't react to the
  // event in a later one.
  scope.stop()
  vi.useRealTimers()
  Object.values(listener).forEach((handler) => handler.mockReset())
})

const open = () => {
  scope.run(() => useChatSocket(listener))
  return Line.all[0] as Line
}

test('a connection is kept alive from its first message on, and replaced when it breaks', () => {
  const line = open()
  vi.advanceTimersByTime(config.pingInterval)
  expect(line.send).not.toHaveBeenCalled()

  line.bring({ type: 'init', data: { client_id: 'a' } })
  // This has no usable type and is dropped before it touches the ping timer. The next frame
  // restarts the timer, so two intervals after it there are exactly two pings.
  line.bring('<html>')
  line.bring({ type: 'string', data: { servicer_say: '您好' } })
  vi.advanceTimersByTime(2 * config.pingInterval)
  expect(line.send.mock.calls).toEqual([['ping'], ['ping']])
  expect(listener.opened.mock.calls).toEqual([['a']])
  expect(listener.received).toHaveBeenCalledTimes(1)

  line.close()
  vi.advanceTimersByTime(config.pingInterval)
  expect(Line.all).toHaveLength(2)
  expect(line.send).toHaveBeenCalledTimes(2)
})

test('a silent connection is replaced, and the shop can end a connection for good', () => {
  open()
  // The first line is closed after 5 seconds without a frame, and its replacement opens one ping
  // interval later.
  vi.advanceTimersByTime(10_000)
  expect(listener.failed).toHaveBeenCalledTimes(1)
  expect(Line.all).toHaveLength(2)

  Line.all[1]?.bring({ type: 'close' })
  vi.advanceTimersByTime(60_000)
  expect(Line.all).toHaveLength(2)
  expect(Line.all[1]?.send).not.toHaveBeenCalled()
})

test('when the phone has changed its network, the connection is replaced, as its end may go unnoticed', () => {
  const line = open()
  line.bring({ type: 'init', data: { client_id: 'a' } })
  // The mocked `close` brings no event, so the old line's end can be reported after the new one is
  // in use. It must not start a third connection then.
  const close = vi.spyOn(line, 'close').mockReturnValue()
  window.dispatchEvent(new Event('online'))
  expect(close).toHaveBeenCalled()
  Line.all[1]?.bring({ type: 'init', data: { client_id: 'b' } })
  expect(listener.opened).toHaveBeenLastCalledWith('b')

  // The browser gives up the old one at last.
  line.dispatchEvent(new Event('close'))
  vi.advanceTimersByTime(60_000)
  expect(Line.all).toHaveLength(2)
})

test('while connections break at once, the pauses between them grow, until the shop accepts one', () => {
  const socket = scope.run(() => useChatSocket(listener))
  const begin = () => Line.all.at(-1)?.bring({ type: 'init', data: { client_id: 'a' } })
  // During a pause the last line is no longer the current one, so what happens on it is ignored.
  // Each break that counts doubles the next pause, because `init` alone doesn't reset it; `bound`
  // does.
  for (let second = 0; second < 60; second++) {
    begin()
    Line.all.at(-1)?.close()
    vi.advanceTimersByTime(1000)
  }
  expect(Line.all.length).toBeLessThan(8)

  vi.advanceTimersToNextTimer()
  begin()
  socket?.bound()
  const before = Line.all.length
  Line.all.at(-1)?.close()
  vi.advanceTimersByTime(config.pingInterval)
  expect(Line.all).toHaveLength(before + 1)
})
