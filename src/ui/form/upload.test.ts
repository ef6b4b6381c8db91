/*
 * Runs the upload of three pictures against a faked request that takes its answers from a queue.
 * Each test fills `answers`, calls `upload`, and then looks at the returned paths, at what was
 * sent and at the toast. The login, the toast and the reply handlers are shared by the whole
 * program, so they are set up before a test or put back after it.
 */
import { Blob } from 'node:buffer'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { lostText, reactToReplies } from '@/services/request'
import { beginLogin, endLogin } from '@/services/session'
import { uploadPictures } from './upload'

const pictures = ['a', 'b', 'c'].map((name) => new File([name], `${name}.gif`, { type: 'image/gif' }))

/** What was sent, and the answers to it; without an answer a picture is lost. */
let sent: string[]
/**
 * Each picture takes the first answer off the list. A text is sent as it is, so it can be
 * something other than JSON.
 */
let answers: (object | string)[]
let underWay = 0
/** Happens while a picture is under way. */
let meanwhile = () => {}

class Transfer {
  upload = {}
  response?: Blob
  onload?: () => void
  onerror?: () => void
  open = () => undefined
  send(body: FormData) {
    // Counts before it compares: a second picture sent before the first is answered would make it
    // 2.
    expect(++underWay).toBe(1)
    const file = body.get('file')
    const fields = ['app_type_name', 'path', 'token'].map((name) => body.get(name))
    sent.push(file instanceof File ? [file.name, ...fields].join(' ') : '')
    const answer = answers.shift()
    queueMicrotask(() => {
      // The picture counts as done and `meanwhile` runs before the answer is delivered, so a new
      // login there comes while the uploader still waits.
      underWay--
      meanwhile()
      if (answer) this.response = new Blob([typeof answer === 'string' ? answer : JSON.stringify(answer)])
      ;(answer ? this.onload : this.onerror)?.()
    })
  }
}

beforeEach(() => {
  sent = []
  meanwhile = () => {}
  // Another test may have shown a toast.
  notice.shown = false
  beginLogin('abc')
  vi.stubGlobal('XMLHttpRequest', Transfer)
})
afterEach(() => {
  endLogin()
  vi.unstubAllGlobals()
})

const stored = (pic_path: string) => ({ code: 0, data: { pic_path } })
const upload = () => uploadPictures(pictures, { path: 'evaluateimg' }, '/api/upload/evaluateimg')

test('pictures are uploaded one after another, and the paths keep their order', async () => {
  answers = [stored('upload/a.gif'), stored('upload/b.gif'), stored('upload/c.gif')]
  expect(await upload()).toEqual(['upload/a.gif', 'upload/b.gif', 'upload/c.gif'])
  const fields = 'APP支付 evaluateimg abc'
  expect(sent).toEqual([`a.gif ${fields}`, `b.gif ${fields}`, `c.gif ${fields}`])
  expect(notice.shown).toBe(false)
})

// The second answer decides each row. An empty message falls back to "上传失败", and `undefined` adds
// no answer at all, so the request fails.
test.each([
  ['refused', { code: -1, message: '图片过大' }, '图片过大'],
  ['stored without a path', { code: 0, message: '' }, '上传失败'],
  ['unreadable', '<h1>', lostText],
  ['lost', undefined, lostText],
])('a picture that is %s ends the upload', async (_, second, says) => {
  answers = [stored('upload/a.gif'), ...(second ? [second] : [])]
  expect(await upload()).toEqual(['upload/a.gif'])
  // The third picture is never tried, and the path of the first is still returned.
  expect(sent).toHaveLength(2)
  expect(notice.title).toBe(says)
})

test('after a new login, the earlier user’s picture isn’t used, and the rest aren’t sent', async () => {
  answers = [stored('upload/a.gif'), stored('upload/b.gif')]
  meanwhile = () => beginLogin('somebody else')
  // Even the first picture, which was stored, is left out, because its answer came after the login
  // had changed.
  expect(await upload()).toEqual([])
  expect(sent).toHaveLength(1)
})

test('a user whose login has ended hears of it when uploading a picture', async () => {
  const loginEnded = vi.fn()
  reactToReplies({ loginEnded, shopClosed: () => false })
  // The handlers outlive the test, so ones that do nothing replace them.
  onTestFinished(() => reactToReplies({ loginEnded: () => undefined, shopClosed: () => false }))
  answers = [{ code: 8888, message: '登录已过期' }]
  expect(await upload()).toEqual([])
  expect(loginEnded.mock.calls).toEqual([['登录已过期']])
})
