/*
 * Replaces the browser's request with one that fails or delivers a small PDF, then checks the
 * address asked for, the message or question that the user gets, and the name of the saved file.
 * The notice and the modals are shared state, so the tests reset them.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { supply } from '@tests/supply'
import { dismissModals, modals, notice } from '@/platform/dialogs/dialogs'
import { openPdf } from './openPdf'
import { saveOnPhone } from './saveOnPhone'

/** Loses every file. Returns the addresses that were asked for. */
function loseFiles() {
  const asked: string[] = []
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      onerror?: () => void
      open = (_: string, url: string) => asked.push(url)
      send = () => queueMicrotask(() => this.onerror?.())
    },
  )
  Object.assign(notice, { shown: false, title: '' })
  onTestFinished(() => {
    notice.shown = false
    dismissModals()
  })
  return asked
}

// A name with a Chinese character isn't encoded yet, so its "%" becomes "%25", while the signature
// after the "?" stays. The third name is plain ASCII with valid codes and is left alone. In the
// last, "%.p" is no valid code, so that "%" is encoded too.
test.each([
  ['/upload/0.9%氯化钠.pdf', '/upload/0.9%25氯化钠.pdf'],
  ['/upload/5% 葡萄糖.pdf?sign=%2B', '/upload/5%25 葡萄糖.pdf?sign=%2B'],
  ['/upload/%E6%B0%AF.pdf?sign=%2B', '/upload/%E6%B0%AF.pdf?sign=%2B'],
  ['/upload/5%.pdf', '/upload/5%25.pdf'],
])('the file %s is asked for at %s, and the user hears that it got lost', async (path, address) => {
  const asked = loseFiles()
  expect(await saveOnPhone(path)).toBe(false)
  expect([asked, notice.title]).toEqual([[address], '下载失败'])
})

test('a file that another host refuses can be opened in the browser', async () => {
  loseFiles()
  const opened = vi.fn()
  vi.stubGlobal('open', opened)
  const address = 'https://files.example.com/a.pdf'
  for (const agrees of [false, true]) {
    // Not awaited yet: it only resolves once the question below has been answered.
    const saved = saveOnPhone(address)
    await expect.poll(() => modals.length).toBe(1)
    modals[0]?.answer(agrees)
    // False even when the user agrees, as a file opened in the browser isn't saved by the app.
    expect(await saved).toBe(false)
    expect(opened.mock.calls).toEqual(agrees ? [[address, '_blank', 'noopener']] : [])
  }
})

test.each([
  ['发票 3', '发票 3.pdf'],
  [undefined, 'a.pdf'],
])('a document with the name “%s” is saved as “%s”, and the user hears of it', async (name, file) => {
  const saved: string[] = []
  // Catches the click on the download link and notes its file name, so nothing is really
  // downloaded. It is a `function` because `this` has to be the link.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    saved.push(this.download)
  })
  supply(URL, { createObjectURL: () => 'blob:', revokeObjectURL: () => undefined })
  onTestFinished(() => void (notice.shown = false))
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      status = 200
      /**
       * The content begins with the signature of a PDF, also when only a slice is read.
       */
      response = Object.assign(new Blob(['%PDF-1.7']), { slice: () => new Response('%PDF-1.7') })
      onload?: () => void
      open = () => undefined
      send = () => queueMicrotask(() => this.onload?.())
    },
  )
  notice.shown = false
  await openPdf('/upload/a.pdf', name)
  expect(saved).toEqual([file])
  expect(notice.title).toBe('下载成功')
})
