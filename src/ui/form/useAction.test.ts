/*
 * Runs `useAction` inside a tiny mounted component and drives it through `run`, as a button would.
 * The tests hold an action open by keeping its `resolve`, so they can act while it is under way:
 * tap again, or go on to another screen. They rely on `run` calling the action and setting `busy`
 * before it first waits.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp } from 'vue'
import { notice } from '@/platform/dialogs/dialogs'
import { LostTransfer } from '@/platform/files'
import { parseAddress, push, relaunch, topScreen } from '@/platform/screens'
import { lostText } from '@/services/request'
import { useAction } from './useAction'

function prepare(send: () => Promise<void>) {
  let action: ReturnType<typeof useAction> | undefined
  const app = createApp({
    // `useAction` asks for its screen, so it is called during setup and handed out from there.
    setup() {
      action = useAction(send)
      return () => null
    },
  })
  app.mount(document.createElement('div'))
  onTestFinished(() => app.unmount())
  return action
}

test('a second tap sends nothing until the first action is done', async () => {
  let end = () => {}
  const send = vi.fn(() => new Promise<void>((resolve) => (end = resolve)))
  const action = prepare(send)
  const first = action?.run()
  await action?.run()
  expect(send).toHaveBeenCalledOnce()
  end()
  await first
  // Nothing ends this second action, so awaiting it would hang. The call itself has already
  // happened when `run` returns.
  void action?.run()
  expect(send).toHaveBeenCalledTimes(2)
})

test('the user hears of a file that got lost, and can send it again', async () => {
  const action = prepare(() => Promise.reject(new LostTransfer()))
  await action?.run()
  // The error is swallowed, since `run` resolves, and the button is free again for another try.
  expect([notice.title, action?.busy.value]).toEqual([lostText, false])
})

test('a user who has gone on meanwhile sees on the next screen what the action has changed', async () => {
  let end = () => {}
  const action = prepare(() => new Promise<void>((resolve) => (end = resolve)))
  const running = action?.run()
  push(parseAddress('/pages/order/list/list'))
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  // The tap that led there is over.
  await new Promise((resolve) => setTimeout(resolve))
  // Added after the new screen has appeared, so only the repeated showing at the end of the action
  // is counted.
  const load = vi.fn()
  topScreen.value.events.show.add(load)
  end()
  await running
  expect(load).toHaveBeenCalledOnce()
})
