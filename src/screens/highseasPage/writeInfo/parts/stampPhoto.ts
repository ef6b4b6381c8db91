import { dateText, timeStampTurnTime } from '@/services/time'
import { loadPicture } from '@/ui/pictures/loadPicture'

/** The width that the stamp is laid out for. */
const width = 390
/** How many pixels the photo has for each pixel of the layout, so that it stays sharp. */
const scale = 3

const weekdays = ['星期日', '星期一', '星期二', '星期三', '星期四', '星期五', '星期六']

async function pictureIn(file: Blob) {
  const address = URL.createObjectURL(file)
  try {
    return await loadPicture(address)
  } finally {
    URL.revokeObjectURL(address)
  }
}

/** A box with the corners at its top or at its bottom rounded. */
function fillTab(context: CanvasRenderingContext2D, top: number, height: number, rounded: 'top' | 'bottom') {
  const [left, right, bottom, radius] = [255, 380, top + height, 10]
  const [above, below] = rounded === 'top' ? [radius, 0] : [0, radius]
  context.beginPath()
  context.moveTo(left + above, top)
  context.arcTo(right, top, right, bottom, above)
  context.arcTo(right, bottom, left, bottom, below)
  context.arcTo(left, bottom, left, top, below)
  context.arcTo(left, top, right, top, above)
  context.fill()
}

interface Stamp {
  address: string
  /** Marks the address; left out when it is missing. */
  pin?: Blob
}

/** A photo with the time, the date and the address on it; absent when the phone can't read it. */
export async function stampPhoto(photo: File, { address, pin }: Stamp): Promise<File | undefined> {
  const [picture, mark] = await Promise.all([pictureIn(photo), pin && pictureIn(pin)])
  const canvas = document.createElement('canvas')
  const context = canvas.getContext('2d')
  if (!picture || !context) return undefined
  const height = (picture.height * width) / picture.width
  canvas.width = width * scale
  canvas.height = Math.round(height * scale)
  context.scale(scale, scale)
  context.drawImage(picture, 0, 0, width, height)

  const now = new Date()
  const [, time = ''] = timeStampTurnTime(now.getTime() / 1000).split(' ')
  const write = (text: string, size: number, colour: string, x: number, y: number, maxWidth?: number) => {
    context.font = `${size}px sans-serif`
    context.fillStyle = colour
    context.fillText(text, x, y, maxWidth)
  }
  context.fillStyle = 'rgba(50,130,246,0.9)'
  fillTab(context, height - 220, 60, 'top')
  write('拜访时间', 24, 'white', 271, height - 184)
  context.fillStyle = 'rgba(255,255,255,0.9)'
  fillTab(context, height - 160, 70, 'bottom')
  write(time.slice(0, 5), 36, 'blue', 271, height - 114)

  context.fillStyle = 'rgba(6,6,6,0.6)'
  context.fillRect(120, height - 80, 260, 70)
  if (mark) context.drawImage(mark, 130, height - 40, 20, 20)
  write(`${dateText(now)}  ${weekdays[now.getDay()]}`, 14, 'white', 130, height - 55)
  // A long address is condensed, or it would run out of the photo.
  write(address, 14, 'white', 150, height - 25, 222)

  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.8))
  return blob ? new File([blob], 'visit.jpg', { type: blob.type }) : undefined
}
