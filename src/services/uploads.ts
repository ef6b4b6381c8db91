import { transfer, type OnProgress } from '@/platform/files'
import { readAs } from '@/platform/json'
import { toBase64 } from '@/platform/media'
import { config } from './config'
import { lostText, readReply, reasonOf, tellLoginEnded } from './request'
import { currentLogin, storedToken } from './session'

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

async function toBody(picture: File, { asText, fields }: PictureUpload) {
  const body = asText ? new URLSearchParams() : new FormData()
  for (const [name, value] of Object.entries({ token: storedToken(), ...fields })) {
    if (value !== undefined) body.set(name, value)
  }
  if (body instanceof FormData) body.set('file', picture)
  else body.set('images', await toBase64(picture))
  return body
}

/**
 * Resolves with the path of the stored picture, or with the reason for a failure. If the login has changed, there is neither: the
 * picture would be somebody else's.
 */
export async function sendPicture(picture: File, upload: PictureUpload) {
  const login = currentLogin()
  const text = await toBody(picture, upload)
    .then((body) => transfer({ ...upload, url: config.baseUrl + upload.url, body }))
    .then(({ response }) => (response as Blob).text())
    // The picture was lost, or the phone can't read it.
    .catch(() => undefined)
  if (login !== currentLogin()) return { path: undefined, message: '' }
  const reply = readReply(text)
  if (reply?.code === 8888) tellLoginEnded(reply)
  const { pic_path } = readAs(reply?.data, { pic_path: '' })
  const path = reply && reply.code >= 0 && pic_path ? pic_path : undefined
  return { path, message: reply ? reasonOf(reply, '') : lostText }
}
