import { expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { notice } from '@/platform/dialogs/dialogs'
import CopyButton from './CopyButton.vue'

test.each([
  ['reads so', () => Promise.resolve(), '复制成功'],
  ['whose browser refuses reads that', () => Promise.reject(new Error('refused')), '复制失败'],
])('a salesman who copies a number %s', async (_, writeText, title) => {
  const write = vi.fn(writeText)
  vi.stubGlobal('navigator', { clipboard: { writeText: write } })
  // jsdom has none.
  Object.assign(document, { execCommand: () => false })
  onTestFinished(() => {
    Reflect.deleteProperty(document, 'execCommand')
    notice.shown = false
  })
  notice.shown = false
  const page = mount(CopyButton, { text: 'DD001', name: '订单编号' })
  page.querySelector('button')?.click()
  await expect.poll(() => notice.shown && notice.title).toBe(title)
  expect(write).toHaveBeenCalledWith('DD001')
})
