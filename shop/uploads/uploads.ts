import { randomBytes } from 'node:crypto'
import { drawPicture } from '../pictures/index.ts'
import { Refusal } from '../refusal.ts'

export interface Upload {
  type: string
  bytes: Uint8Array<ArrayBuffer>
}

/** Files by path, as in `upload/picture/a.jpg`. */
export type Uploads = Map<string, Upload>

const endings: Partial<Record<string, string>> = {
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/webp': 'webp',
  'image/gif': 'gif',
}

const limit = 10 * 1024 * 1024

/** Keeps a picture and returns its path. */
export function keepPicture(uploads: Uploads, type: string, bytes: Uint8Array<ArrayBuffer>) {
  const ending = endings[type]
  if (!ending) throw new Refusal('仅支持 JPG、PNG、WEBP、GIF 格式的图片')
  if (bytes.length > limit) throw new Refusal('图片不能超过10M')
  const path = `upload/picture/${randomBytes(12).toString('hex')}.${ending}`
  uploads.set(path, { type, bytes })
  return path
}

/**
 * Files come from the app's own origin, where a script could read the login. So browsers must neither guess a file's
 * type nor run scripts in it.
 */
const headersFor = (type: string) => ({
  'content-type': type,
  'cache-control': 'max-age=3600',
  'x-content-type-options': 'nosniff',
  'content-security-policy': `default-src 'none'; style-src 'unsafe-inline'; sandbox`,
})

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** The requested bytes, as in `bytes=0-499`; a browser may leave out one end. */
function rangeIn(size: number, range = '') {
  const [, first = '', last = ''] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? []
  if (!first && !last) return undefined
  const start = first ? Number(first) : Math.max(size - Number(last), 0)
  const end = first && last ? Math.min(Number(last) + 1, size) : size
  return start < end ? { start, end } : undefined
}

/**
 * Serves an uploaded file as it is, and draws any other picture in the requested size. Safari only plays films that it
 * can load in parts.
 */
export function serveFile(uploads: Uploads, address: string, range?: string): Response {
  const path = decode(address)
  const upload = uploads.get(path.replace(/^\/|_(BIG|MID|SMALL)(?=\.\w+$)/g, ''))
  const { type, bytes } = upload ?? { type: 'image/svg+xml', bytes: drawPicture(path) }
  const headers = { ...headersFor(type), 'accept-ranges': 'bytes' }
  const part = upload && rangeIn(upload.bytes.length, range)
  if (!part) return new Response(bytes, { headers })
  const { start, end } = part
  return new Response(upload.bytes.subarray(start, end), {
    status: 206,
    headers: { ...headers, 'content-range': `bytes ${start}-${end - 1}/${upload.bytes.length}` },
  })
}
