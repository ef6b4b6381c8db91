import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h, useTemplateRef } from 'vue'
import { useNear } from './useNear'

test('of several reports that arrive together, the last one is used', async () => {
  let report: (entries: { isIntersecting: boolean }[]) => void = () => undefined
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
  report([{ isIntersecting: false }, { isIntersecting: true }])
  expect(isNear.value).toBe(true)
})
