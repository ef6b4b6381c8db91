import { afterEach, expect, test, vi } from 'vitest'
import { uploadFile } from '@/platform/files'
import { LostRequest } from '@/services/request'
import { upload } from './upload'

const pictures = ['a', 'b', 'c'].map((name) => new File([name], `${name}.gif`, { type: 'image/gif' }))
vi.mock('@/platform/media', async (original) => ({
  ...(await original<object>()),
  chooseImages: () => Promise.resolve(pictures),
}))
vi.mock('@/platform/files')
const sent = vi.mocked(uploadFile)
afterEach(() => sent.mockReset())

const stored = (pic_path: string) => Promise.resolve({ code: 0, message: '', data: { pic_path } })

test('pictures are uploaded one after another, and the paths keep their order', async () => {
  let underWay = 0
  sent.mockImplementation(async ({ file }) => {
    expect(++underWay).toBe(1)
    await Promise.resolve()
    underWay--
    return stored(`upload/${file?.name}`)
  })
  const callback = vi.fn()
  await upload(3, { path: 'evaluateimg' }, callback)
  expect(callback).toHaveBeenCalledExactlyOnceWith(['upload/a.gif', 'upload/b.gif', 'upload/c.gif'])
  expect(sent.mock.lastCall?.[0]).toMatchObject({
    url: '/api/upload/evaluateimg',
    fields: { app_type_name: 'APP支付', path: 'evaluateimg' },
  })
})

test.each([
  ['refused', () => Promise.resolve({ code: -1, message: '图片过大' })],
  ['unreadable', () => Promise.resolve({ code: NaN, message: '', data: '<h1>' })],
  ['lost', () => Promise.reject(new LostRequest())],
])('a picture that is %s ends the upload', async (_, second) => {
  sent.mockReturnValueOnce(stored('upload/a.gif')).mockImplementationOnce(second)
  const callback = vi.fn()
  await upload(3, { path: 'chatimg' }, callback, '/servicer/api/chat/chatimg')
  expect(sent).toHaveBeenCalledTimes(2)
  expect(callback).not.toHaveBeenCalled()
})
