/*
 * Sends the same photo through both ways of uploading, with progress and without, and records the
 * name and size of each file that reaches the request. The faked request answers every picture
 * with the same path, so only the record shows what was really sent.
 */
import { Blob } from 'node:buffer'
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { usePictures } from '@tests/pictures'
import { useTransfer } from '@/ui/popups/useTransfer'
import { uploadWithProgress } from './pictureProgress'
import { uploadPictures } from './upload'

test('a large photo is sent as a smaller one, and nothing is sent if the user chooses none', async () => {
  const sent: string[] = []
  usePictures(4000, 3000, 10)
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
  // There is no component here, so an effect scope takes its place for the composable.
  const transfer = effectScope().run(useTransfer) ?? expect.fail('no transfer')
  const choose = async (files: File[]) => {
    // Not awaited yet: the upload waits for the choice, and the choice is only made below, at the
    // input this call has created.
    const path = uploadWithProgress(transfer)
    const album = document.querySelector('input[type=file]') ?? expect.fail('no album')
    Object.defineProperty(album, 'files', { value: files })
    album.dispatchEvent(new Event('change'))
    return path
  }
  expect(await choose([])).toBeUndefined()
  const photo = new File(['x'.repeat(50)], 'a.webp', { type: 'image/webp' })
  expect(await choose([photo])).toBe('upload/a.jpg')
  expect(await uploadPictures([photo], { path: 'evaluateimg' }, '/api/upload/evaluateimg')).toHaveLength(1)
  // The 50 bytes of WebP arrive as a JPEG of 10, once for each way. The empty choice has left no
  // entry.
  expect(sent).toEqual(['a.jpg 10', 'a.jpg 10'])
})
