import { onTestFinished } from 'vitest'
import { createApp } from 'vue'

/** For unit tests. Shows a component until the test ends, on a page of its own. */
export function mount(...component: Parameters<typeof createApp>) {
  const page = document.createElement('div')
  const app = createApp(...component)
  app.mount(page)
  onTestFinished(() => app.unmount())
  return page
}
