/*
 * Checks that the copy button passes on its text and tells the salesman whether copying worked,
 * for a clipboard that accepts and one that refuses.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { supply } from '@tests/supply'
import { mount } from '@tests/mount'
import { notice } from '@/platform/dialogs/dialogs'
import CopyButton from './CopyButton.vue'

test.each([
  ['that it is copied', () => Promise.resolve(), '复制成功'],
  ['that it isn’t, if the browser refuses', () => Promise.reject(new Error('refused')), '复制失败'],
])('a salesman who copies a number reads %s', async (_, writeText, title) => {
  const write = vi.fn(writeText)
  supply(navigator, { clipboard: { writeText: write } })
  // Makes the older way of copying fail too, so a refusal can't end in success.
  supply(document, { execCommand: () => false })
  onTestFinished(() => void (notice.shown = false))
  // notice is shared; a title left from an earlier row must not count.
  notice.shown = false
  const page = mount(CopyButton, { text: 'DD001', name: '订单编号' })
  page.querySelector('button')?.click()
  await expect.poll(() => notice.shown && notice.title).toBe(title)
  expect(write).toHaveBeenCalledWith('DD001')
})
