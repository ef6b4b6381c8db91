import { isAndroid, isWeiXin } from './device'
import { showModal, whileCovered } from './dialogs'
import { within } from './wait'

interface ChoiceOptions {
  count: number
  /** Camera only, without the album. */
  from?: 'camera'
}

/** The album or the camera is open, or about to open. */
let isChoosing = false

/** Whether the browser knows the format. Even a picture that is too large to be drawn loads. */
function canOpen(file: File): Promise<boolean> {
  const picture = new Image()
  picture.src = URL.createObjectURL(file)
  return new Promise<boolean>((resolve) => {
    picture.onload = () => resolve(true)
    picture.onerror = () => resolve(false)
  }).finally(() => URL.revokeObjectURL(picture.src))
}

/** Leaves out what the browser can't open, such as the HEIC photos of many Android phones, and tells the user what helps. */
async function withoutUnknown(files: File[]): Promise<File[]> {
  const opened = await whileCovered('', () => Promise.all(files.map((file) => within(5, canOpen(file)))))
  const known = files.filter((_, index) => opened[index] !== false)
  const count = files.length - known.length
  const content = `有${count}张照片无法读取，请直接拍照，或上传照片的截图`
  if (count) await showModal({ content, showCancel: false })
  return known
}

/**
 * Lets the user choose pictures; empty when cancelled. A second tap opens nothing. A browser allows either one picture or any
 * number, so with a `count` above 1 there may be more.
 */
export async function chooseImages({ count, from }: ChoiceOptions): Promise<File[]> {
  if (isChoosing) return []
  const input = document.createElement('input')
  input.type = 'file'
  // With pictures alone, Chrome on Android 14 and newer offers the album without the camera.
  input.accept = isAndroid && !isWeiXin && !from ? 'image/*,android/allowCamera' : 'image/*'
  input.multiple = count > 1
  input.hidden = true
  if (from) input.setAttribute('capture', 'environment')
  // Some phones drop an input outside the document while the camera is open.
  document.body.append(input)
  isChoosing = true
  await new Promise((resolve) => {
    input.addEventListener('change', resolve)
    input.addEventListener('cancel', resolve)
    // Older phones don't say that nothing was chosen. There, a touch on the page shows it, once the album has had time to open.
    setTimeout(() => document.addEventListener('pointerdown', resolve, { once: true, capture: true }), 3000)
    // Safari ignores a `click` once the app has waited for something since the tap.
    input['showPicker' in input ? 'showPicker' : 'click']()
    // `showPicker` may throw if the tap was too long ago.
  }).catch(() => undefined)
  isChoosing = false
  input.remove()
  const files = [...(input.files ?? [])]
  return files.length ? withoutUnknown(files) : []
}

/**
 * A picture keeps as many pixels as a square with this side has. The small print of a certificate stays legible, and so does a
 * long screenshot. iPhones can't draw more than 16 million pixels.
 */
const maxSide = 2048

/**
 * A smaller JPEG, turned upright; the original when that fails. A JPEG or PNG also stays if nothing would be saved. Other formats
 * don't, because not everybody can open them. `quality`: from 0 to 1.
 */
export async function compressImage(file: File, quality = 0.8): Promise<File> {
  // A GIF would lose its animation.
  if (file.type === 'image/gif') return file
  try {
    const blob = await toJpeg(file, quality)
    if (!blob || (blob.size >= file.size && ['image/jpeg', 'image/png'].includes(file.type))) return file
    return new File([blob], file.name.replace(/(\.\w+)?$/, '.jpg'), { type: blob.type })
  } catch {
    return file
  }
}

async function toJpeg(file: File, quality: number): Promise<Blob | null> {
  const picture = new Image()
  picture.src = URL.createObjectURL(file)
  await picture.decode().finally(() => URL.revokeObjectURL(picture.src))
  const scale = Math.min(1, maxSide / Math.sqrt(picture.width * picture.height))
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
