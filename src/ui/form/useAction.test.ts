import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp } from 'vue'
import { useAction } from './useAction'

test('a second tap sends nothing until the first action is done', async () => {
  let end = () => {}
  const send = vi.fn(() => new Promise<void>((resolve) => (end = resolve)))
  let action: ReturnType<typeof useAction> | undefined
  const app = createApp({
    setup() {
      action = useAction(send)
      return () => null
    },
  })
  app.mount(document.createElement('div'))
  onTestFinished(() => app.unmount())

  const first = action?.run()
  await action?.run()
  expect(send).toHaveBeenCalledOnce()
  end()
  await first
  void action?.run()
  expect(send).toHaveBeenCalledTimes(2)
})
