import { Blob } from 'node:buffer'
import { expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { useTransfer } from '@/ui/popups/useTransfer'
import { uploadWithProgress } from './pictureProgress'
import { uploadPictures } from './upload'

/** A picture that can be opened. */
class Picture {
  width = 4000
  height = 3000
  onload?: () => void
  decode = () => Promise.resolve()
  set src(_: string) {
    queueMicrotask(() => this.onload?.())
  }
}

test('a large photo is made smaller before it is sent, and none is sent if the user chooses none', async () => {
  const sent: string[] = []
  vi.stubGlobal('Image', Picture)
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      upload = {}
      response = new Blob([JSON.stringify({ code: 0, data: { pic_path: 'upload/a.jpg' } })])
      onload?: () => void
      open = () => undefined
      abort = () => undefined
      send(body: FormData) {
        const file = body.get('file')
        sent.push(file instanceof File ? `${file.name} ${file.size}` : '')
        queueMicrotask(() => this.onload?.())
      }
    },
  )
  // jsdom has neither.
  Object.assign(URL, { createObjectURL: () => '', revokeObjectURL: () => undefined })
  onTestFinished(() => {
    for (const name of ['createObjectURL', 'revokeObjectURL']) Reflect.deleteProperty(URL, name)
  })
  const canvas = HTMLCanvasElement.prototype
  const { getContext, toBlob } = Object.getOwnPropertyDescriptors(canvas)
  const drawing = { fillRect: () => undefined, drawImage: () => undefined }
  const small = new window.Blob(['x'.repeat(10)], { type: 'image/jpeg' })
  Object.defineProperties(canvas, {
    getContext: { configurable: true, value: () => drawing },
    toBlob: { configurable: true, value: (done: BlobCallback) => done(small) },
  })
  onTestFinished(() => void Object.defineProperties(canvas, { getContext, toBlob }))
  let transfer: ReturnType<typeof useTransfer> | undefined
  mount({
    setup() {
      transfer = useTransfer()
      return () => null
    },
  })
  const choose = async (files: File[]) => {
    const path = uploadWithProgress(transfer ?? expect.fail('no transfer'))
    const album = document.querySelector('input[type=file]') ?? expect.fail('no album')
    Object.defineProperty(album, 'files', { value: files })
    album.dispatchEvent(new Event('change'))
    return path
  }
  expect(await choose([])).toBeUndefined()
  const photo = new File(['x'.repeat(50)], 'a.webp', { type: 'image/webp' })
  expect(await choose([photo])).toBe('upload/a.jpg')
  expect(await uploadPictures([photo], { path: 'evaluateimg' }, '/api/upload/evaluateimg')).toHaveLength(1)
  expect(sent).toEqual(['a.jpg 10', 'a.jpg 10'])
})
