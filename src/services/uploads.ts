import { uploadFile, type OnProgress } from '@/platform/files'
import { isRecord } from '@/platform/json'
import { toBase64 } from '@/platform/media'
import { storedToken } from './session'

interface PictureUpload {
  /** The endpoint's path. */
  url: string
  /** Sent together with the picture and the login token. */
  fields: Record<string, string | undefined>
  /** Sends the picture as text, in the field `images`. */
  asText?: boolean
  timeout?: number
  onProgress?: OnProgress
  signal?: AbortSignal
}

/** Resolves with the stored path, or with the shop's message when refused. Rejects with `LostRequest`. */
export async function sendPicture(picture: File, { asText, fields, ...options }: PictureUpload) {
  const form = { token: storedToken(), ...fields }
  const { code, message, data } = await uploadFile(
    asText
      ? { ...options, fields: { ...form, images: await toBase64(picture) } }
      : { ...options, fields: form, file: picture },
  )
  const path = code >= 0 && isRecord(data) ? data.pic_path : undefined
  return { path: typeof path === 'string' ? path : undefined, message }
}
