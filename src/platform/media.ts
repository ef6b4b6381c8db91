import { showToast } from './dialogs'

interface ChoiceOptions {
  count: number
  /** Camera only, without the album. */
  from?: 'camera'
}

/** Lets the user choose up to `count` pictures; empty when cancelled. */
export async function chooseImages({ count, from }: ChoiceOptions): Promise<File[]> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = 'image/*'
  input.multiple = count > 1
  input.hidden = true
  if (from) input.setAttribute('capture', 'environment')
  // Some phones drop an input outside the document while the camera is open.
  document.body.append(input)
  await new Promise((resolve) => {
    input.addEventListener('change', resolve)
    input.addEventListener('cancel', resolve)
    input.click()
    // Older phones don't say that nothing was chosen. The page can't be touched before the album is closed.
    document.addEventListener('pointerdown', resolve, { once: true, capture: true })
  })
  input.remove()
  const files = [...(input.files ?? [])]
  if (files.length > count) showToast({ title: `最多选择${count}张图片` })
  return files.slice(0, count)
}

interface CompressOptions {
  /** From 0 to 1. */
  quality?: number
  /** The longest side in pixels. By default the small print of a certificate stays legible. */
  maxEdge?: number
}

/** A smaller JPEG, turned upright; the original when that fails or saves nothing. */
export async function compressImage(
  file: File,
  { quality = 0.8, maxEdge = 2048 }: CompressOptions = {},
): Promise<File> {
  // Would lose its animation.
  if (file.type === 'image/gif') return file
  try {
    const blob = await toJpeg(file, quality, maxEdge)
    if (!blob || blob.size >= file.size) return file
    return new File([blob], file.name.replace(/(\.\w+)?$/, '.jpg'), { type: blob.type })
  } catch {
    return file
  }
}

async function toJpeg(file: File, quality: number, maxEdge: number): Promise<Blob | null> {
  const picture = new Image()
  picture.src = URL.createObjectURL(file)
  await picture.decode().finally(() => URL.revokeObjectURL(picture.src))
  const scale = Math.min(1, maxEdge / Math.max(picture.width, picture.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(picture.width * scale)
  canvas.height = Math.round(picture.height * scale)
  const context = canvas.getContext('2d')
  if (!context) return null
  context.imageSmoothingQuality = 'high'
  // Transparent areas would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return new Promise((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality))
}

/** As a `data:` URL. */
export function toBase64(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}
