/*
 * Checks how files are recognised, named, measured and timed, with XMLHttpRequest replaced by
 * small stubs. `isDocument` is called directly, while the other tests go through `loadFile` or
 * `downloadFile` and so through `transfer`. Each stub answers in a microtask after `send`, by
 * calling the handlers that `transfer` has set on it.
 */
import { expect, test, vi } from 'vitest'
import { downloadFile, isDocument, loadFile, type FileWish } from './files'
import { networkTimeout } from './network'

// The label never decides. "{\rtf1" passes as a doc although it begins with "{", which makes
// '{"code":-1}' an error. An empty pdf fails because it lacks "%PDF-".
test.each([
  ['pdf', 'text/html', '%PDF-1.7 …', true],
  ['pdf', 'application/pdf', '<html>502 Bad Gateway</html>', false],
  ['pdf', 'application/pdf', '', false],
  ['docx', 'text/html', 'PK\u0003\u0004', true],
  ['docx', 'application/octet-stream', '{"code":-1}', false],
  ['doc', 'application/msword', '{\\rtf1\\ansi …}', true],
])('a %s labelled %s that begins with %j is one: %s', async (type, label, content, isOne) => {
  const blob = await new Response(content, { headers: { 'content-type': label } }).blob()
  expect(await isDocument(blob, type)).toBe(isOne)
})

// Undefined stands for a rejected load. The name '发票 2.5' contains a dot but doesn't end in
// ".pdf", so the ending is still added; "/" gives no name at all, so the default one is used.
test.each<[string, FileWish, answer: [number, string, string], string | undefined]>([
  ['/upload/a.jpg?sign=1', {}, [200, 'image/jpeg', 'x'], 'a.jpg image/jpeg'],
  ['/qrcode', {}, [200, 'image/png', 'x'], 'qrcode.png image/png'],
  ['/upload/%E8%8D%AF.pdf', { type: 'pdf' }, [200, 'text/plain', '%PDF-1.7'], '药.pdf application/pdf'],
  ['/a.PDF', { type: 'pdf', name: '发票 2.5' }, [200, '', '%PDF-1.7'], '发票 2.5.pdf application/pdf'],
  ['/', { type: 'pdf' }, [200, '', '%PDF-1.7'], '文件.pdf application/pdf'],
  ['/a.jpg', {}, [404, 'image/jpeg', 'x'], undefined],
  ['/a.jpg', {}, [200, 'image/jpeg', ''], undefined],
  ['/a.jpg', {}, [200, 'text/html', '<html>'], undefined],
  ['/a.pdf', { type: 'pdf' }, [200, 'application/pdf', '<html>'], undefined],
])('the file %s, wanted with %o and answered by %o, is saved as: %s', async (url, wish, answer, saved) => {
  const [status, type, content] = answer
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      status = status
      /**
       * `isDocument` only calls `text()` on the slice, and a Response has that too.
       */
      response = Object.assign(new Blob([content], { type }), { slice: () => new Response(content) })
      onload?: () => void
      open = () => undefined
      send = () => queueMicrotask(() => this.onload?.())
    },
  )
  const file = await loadFile(url, wish).catch(() => undefined)
  expect(file && `${file.name} ${file.type}`).toBe(saved)
})

test('whoever waits for a file sees how much of it has come', async () => {
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      status = 200
      response = new Blob()
      onload?: () => void
      onprogress?: (event: object) => void
      open = () => undefined
      send = () =>
        queueMicrotask(() => {
          // Without a known length there is no percentage to report.
          this.onprogress?.({ lengthComputable: false, loaded: 10, total: 0 })
          // 999 of 2000 is 49.95 per cent, which is rounded down to 49.
          for (const loaded of [0, 999, 2000])
            this.onprogress?.({ lengthComputable: true, loaded, total: 2000 })
          this.onload?.()
        })
    },
  )
  const percent: number[] = []
  await downloadFile('/a.pdf', { onProgress: (part) => percent.push(part) })
  expect(percent).toEqual([0, 49, 100])
})

test('a slow download isn’t given up while more of the file keeps coming', async () => {
  let now = 0
  vi.spyOn(performance, 'now').mockImplementation(() => now)
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      status = 200
      response = new Blob()
      timeout = 0
      onload?: () => void
      ontimeout?: () => void
      onprogress?: (event: object) => void
      open = () => undefined
      send = () =>
        queueMicrotask(() => {
          for (let part = 1; part <= 5; part++) {
            // Each part takes 0.7 of the timeout. The first arrives at 0.7 and moves the limit to
            // 1.7, so the second, at 1.4, is still in time. With a fixed limit of 1 it would be
            // too late.
            now += networkTimeout * 0.7
            if (now > this.timeout) return this.ontimeout?.()
            this.onprogress?.({ lengthComputable: true, loaded: part, total: 5 })
          }
          this.onload?.()
        })
    },
  )
  expect((await downloadFile('/a.pdf')).status).toBe(200)
})
