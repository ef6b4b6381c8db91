/*
 * Mounts one document row and drives its button through saving, resetting and failing. A stubbed
 * XMLHttpRequest replaces the network, and `notice`, which is shared by the whole module graph,
 * tells what the user was told. Each test therefore hides the notice again when it ends.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { mount } from '@tests/mount'
import DocumentRow from './DocumentRow.vue'

test.each([
  ['png', 'detail-1.png', '图片已保存到相册'],
  ['JPG', 'default_img.png', '图片已保存到相册'],
  ['pdf', 'detail-4.png', '文件已保存'],
  ['docx', 'detail-5.png', '文件已保存'],
  ['zip', 'detail-7.png', '文件已保存'],
])('a document of the type %s can be saved, and saved again', async (type, icon, title) => {
  let count = 0
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      status = 200
      upload = {}
      onload = () => undefined
      response = new Blob(['%PDF-'], { type: /png|jpg/i.test(type) ? 'image/png' : 'application/pdf' })
      open = () => undefined
      /**
       * Answers at once, within `send`, and counts the requests, so that the second round can
       * prove that it loaded the document anew.
       */
      send = () => void (count++, this.onload())
    },
  )
  vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:')
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  const page = mount(DocumentRow, { file: { name: '说明书', type, path: `upload/a.${type}` } })
  expect(page.querySelector('img')?.src).toContain(icon)
  const names = () => [...page.querySelectorAll('button')].map(({ ariaLabel }) => ariaLabel)
  onTestFinished(() => void (notice.shown = false))
  const bar = () => page.querySelector('progress')?.value
  for (const time of [1, 2]) {
    // Clears the last round's message; otherwise the second round would pass on the title left by
    // the first.
    Object.assign(notice, { shown: false, title: '' })
    page.querySelector('button')?.click()
    await expect.poll(names).toEqual(['重置'])
    expect([notice.title, bar(), count]).toEqual([title, 100, time])
    page.querySelector('button')?.click()
    await expect.poll(names).toEqual(['下载说明书'])
    expect(bar()).toBe(0)
  }
})

test('a document that can’t be saved doesn’t look as if it were, and can be tried again', async () => {
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      upload = {}
      onerror = () => undefined
      open = () => undefined
      /**
       * Fails only after `send` has returned, as a real request would.
       */
      send = () => queueMicrotask(() => this.onerror())
    },
  )
  onTestFinished(() => void (notice.shown = false))
  notice.shown = false
  const page = mount(DocumentRow, { file: { name: '说明书', type: 'pdf', path: 'upload/a.pdf' } })
  const button = () => page.querySelector('button')
  button()?.click()
  await expect.poll(() => notice.shown && notice.title).toBe('下载失败')
  await expect.poll(() => button()?.disabled).toBe(false)
  expect([button()?.ariaLabel, page.querySelector('progress')?.value]).toEqual(['下载说明书', 0])
  // Checked again once the button is enabled, since a late success message would have replaced the
  // failure by then.
  expect(notice.title).toBe('下载失败')
})
