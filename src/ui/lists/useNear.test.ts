import { expect, test, vi } from 'vitest'
import { h, useTemplateRef } from 'vue'
import { mount } from '@tests/mount'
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
  mount({
    setup() {
      isNear = useNear(useTemplateRef('place'), { first: true })
      return () => h('div', { ref: 'place' })
    },
  })
  report([seen(false), seen(true)])
  expect(isNear.value).toBe(true)
  report([seen(false, 0)])
  expect(isNear.value).toBe(true)
})
