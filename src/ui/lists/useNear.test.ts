import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h, useTemplateRef } from 'vue'
import { useNear } from './useNear'

const seen = (isIntersecting: boolean, width = 375) => ({ isIntersecting, boundingClientRect: { width } })

test('the last report from inside the document is used', async () => {
  let report: (entries: ReturnType<typeof seen>[]) => void = () => undefined
  class Observer {
    constructor(see: typeof report) {
      report = see
    }
    observe = () => undefined
    disconnect = () => undefined
  }
  vi.stubGlobal('IntersectionObserver', Observer)
  let isNear = { value: true }
  const screen = document.body.appendChild(document.createElement('div'))
  const app = createApp({
    setup() {
      isNear = useNear(useTemplateRef('place'), { first: true })
      return () => h('div', { ref: 'place' })
    },
  })
  app.mount(screen)
  onTestFinished(() => {
    app.unmount()
    screen.remove()
  })
  report([seen(false), seen(true)])
  expect(isNear.value).toBe(true)
  report([seen(false, 0)])
  expect(isNear.value).toBe(true)
})
