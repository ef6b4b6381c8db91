import { vi } from 'vitest'
import { supply } from './supply'

/**
 * For unit tests. A browser in which each picture has this size, and as many bytes as this when it is a JPEG. Without a width, it
 * can't be drawn. Returns the drawn sizes.
 */
export function usePictures(width: number, height: number, bytes: number) {
  const drawn: string[] = []
  vi.stubGlobal(
    'Image',
    class {
      width = width
      height = height
      onload?: () => void
      decode = () => (width ? Promise.resolve() : Promise.reject(new DOMException()))
      set src(_: string) {
        queueMicrotask(() => this.onload?.())
      }
    },
  )
  supply(URL, { createObjectURL: () => '', revokeObjectURL: () => undefined })
  const canvas = HTMLCanvasElement.prototype
  const drawing = { fillRect: () => undefined, drawImage: () => undefined }
  vi.spyOn(canvas, 'getContext').mockImplementation(() => Object.assign(Object.create(null), drawing))
  vi.spyOn(canvas, 'toBlob').mockImplementation(function (this: HTMLCanvasElement, done, type) {
    drawn.push(`${this.width}x${this.height}`)
    done(new Blob(['x'.repeat(bytes)], { type }))
  })
  return drawn
}
