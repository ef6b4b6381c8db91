/*
 * Covers how pictures are chosen, checked and shrunk before they are sent. The compression tests
 * feed in pictures of a given size and compare the drawn size and the resulting file. The album
 * tests act on the hidden file input that `chooseImages` adds to the page: they set its files,
 * dispatch the event a browser would, and then await the promise, which stays pending until then.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { usePictures } from '@tests/pictures'
import { supply } from '@tests/supply'
import { modals } from './dialogs/dialogs'
import { chooseImages, compressImage } from './media'

// The scale is 2048 / √(width × height), at most 1. For 4096 × 3072 that is 2048 / 3547 = 0.577,
// which gives 2365 × 1774. The small picture keeps its size, and only the last ending of its name
// is replaced.
test.each([
  ['a photo of a certificate', 'a.jpg', 'jpeg', [4096, 3072], '2365x1774', 'a.jpg image/jpeg 10'],
  ['a long screenshot', 'a.png', 'png', [1000, 8000], '724x5793', 'a.jpg image/jpeg 10'],
  ['a small picture', '图 1.5.webp', 'webp', [800, 600], '800x600', '图 1.5.jpg image/jpeg 10'],
])('%s (%s) is sent as a smaller JPEG that stays legible', async (_, name, type, size, drawn, sent) => {
  const sizes = usePictures(size[0] ?? 0, size[1] ?? 0, 10)
  const small = await compressImage(new File(['x'.repeat(50)], name, { type: `image/${type}` }))
  expect(sizes).toEqual([drawn])
  expect(`${small.name} ${small.type} ${small.size}`).toBe(sent)
})

// The JPEG would grow from 50 to 90 bytes, so it stays. The HEIC is converted in spite of that
// growth, and the GIF is returned before anything is drawn.
test.each([
  ['would only grow', 'jpeg', 800, true],
  ['not everybody can open', 'heic', 800, false],
  ['moves', 'gif', 800, true],
  ['can’t be drawn', 'heic', 0, true],
])('a picture that %s is sent as it is: %s, %i wide: %s', async (_, type, width, stays) => {
  usePictures(width, 600, 90)
  const picture = new File(['x'.repeat(50)], 'a', { type: `image/${type}` })
  // Compares identity, as a copy with the same content would also mean that the picture was
  // converted.
  expect((await compressImage(picture)) === picture).toBe(stays)
})

/** The user's album, once it is open. */
const album = () => document.querySelector<HTMLInputElement>('input[type=file]') ?? expect.fail('no album')

test('the album opens once at a time, again after a cancelled choice, and leaves out what nobody could open', async () => {
  supply(URL, { createObjectURL: ({ name }: File) => name, revokeObjectURL: () => undefined })
  vi.stubGlobal(
    'Image',
    class {
      onload?: () => void
      onerror?: () => void
      set src(name: string) {
        // `canOpen` sets `src` before its handlers, so an answer given at once would find none.
        queueMicrotask(() => (name.endsWith('.heic') ? this.onerror : this.onload)?.())
      }
    },
  )
  const cancelled = chooseImages({ count: 3 })
  // The first call has marked the album as open before it first waits, so this one returns without
  // an input of its own.
  expect(await chooseImages({ count: 3 })).toEqual([])
  expect(document.querySelectorAll('input[type=file]')).toHaveLength(1)
  album().dispatchEvent(new Event('cancel'))
  expect(await cancelled).toEqual([])

  const chosen = chooseImages({ count: 3 })
  // With `capture`, only the camera would open.
  expect([album().multiple, album().hasAttribute('capture')]).toEqual([true, false])
  const files = ['a.jpg', 'b.heic', 'c.jpg'].map((name) => new File([''], name))
  // An own property hides the browser's `files`. It must be there before `change`, after which the
  // list is read.
  Object.defineProperty(album(), 'files', { value: files })
  album().dispatchEvent(new Event('change'))
  // The choice only resolves once this dialog is answered, so awaiting `chosen` earlier would
  // hang.
  await expect.poll(() => modals[0]?.content).toContain('有1张照片无法读取')
  modals[0]?.answer(true)
  expect(await chosen).toEqual([files[0], files[2]])
})

test('a photo that takes long to open isn’t called unreadable', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  supply(URL, { createObjectURL: () => '', revokeObjectURL: () => undefined })
  vi.stubGlobal(
    'Image',
    class {
      /**
       * Neither `onload` nor `onerror` is ever called. The check runs into its limit of 5 seconds,
       * and only a definite false drops a photo.
       */
      src = ''
    },
  )
  const chosen = chooseImages({ count: 1 })
  const photo = new File([''], 'a.jpg')
  Object.defineProperty(album(), 'files', { value: [photo] })
  album().dispatchEvent(new Event('change'))
  await vi.advanceTimersByTimeAsync(20_000)
  expect(modals).toHaveLength(0)
  expect(await chosen).toEqual([photo])
})
