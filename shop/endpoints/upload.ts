/*
 * Keeps head pictures sent as a file or as base64 text. Both ways end in keepPicture, which checks
 * type and size, stores the bytes in shop.uploads and returns their path.
 */
import { randomBytes } from 'node:crypto'
import { ok, type Handlers } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'

const endings: Partial<Record<string, string>> = {
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/webp': 'webp',
  'image/gif': 'gif',
}

const limit = 10 * 1024 * 1024

function keepPicture(shop: ShopState, type: string, bytes: Uint8Array<ArrayBuffer>) {
  const ending = endings[type]
  if (!ending) throw new Refusal('仅支持 JPG、PNG、WEBP、GIF 格式的图片')
  // Counts decoded bytes for both ways of sending; exactly 10,485,760 still pass.
  if (bytes.length > limit) throw new Refusal('图片不能超过10M')
  const pic_path = `upload/picture/${randomBytes(12).toString('hex')}.${ending}`
  shop.uploads.set(pic_path, { type, bytes })
  return ok({ pic_path })
}

export const uploadEndpoints: Handlers = {
  '/api/upload/headimg': async ({ member, shop, file }) => {
    member()
    if (!file) throw new Refusal('请选择图片')
    return keepPicture(shop, file.type, new Uint8Array(await file.arrayBuffer()))
  },
  '/api/upload/headimgBase64': ({ member, shop, fields }) => {
    member()
    // "data:image/png;base64,AAAA" gives image/png and AAAA, while a bare "AAAA" is taken as a
    // JPEG. Text that does not match leaves both defaults, so the empty text is refused below.
    const [, type = 'image/jpeg', text = ''] =
      /^(?:data:([\w/]+);base64,)?([\w+/=]+)$/.exec(fields.images ?? '') ?? []
    if (!text) throw new Refusal('请选择图片')
    return keepPicture(shop, type, new Uint8Array(Buffer.from(text, 'base64')))
  },
}
