import { createApp } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import DataTile from './DataTile.vue'

test.each([0, '0.00', 13])(
  'a salesman reads the number %s, even if there are no such customers',
  (number) => {
    const page = document.createElement('div')
    const app = createApp(DataTile, { icon: 'people', name: '在线客户量', number })
    app.mount(page)
    onTestFinished(() => app.unmount())
    expect(page.querySelector('strong')?.textContent).toBe(String(number))
  },
)
