import { createApp, h } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import PoolCustomer from './pool-customer.vue'

test('a customer without a region is still marked as reserved', () => {
  const page = document.createElement('div')
  const info = { nickname: '济仁诊所', full_address: '' }
  const app = createApp(() => h(PoolCustomer, { info, rows: [] }, { mark: () => '已预约' }))
  app.mount(page)
  onTestFinished(() => app.unmount())
  expect(page.textContent).toContain('已预约')
})
