/*
 * Takes pictures in two forms, as a file and as base64 text, and stores both through keepPicture,
 * which checks type and size and returns the path for the answer. The file endpoints share one
 * handler.
 */
import { chatPicture } from '../../src/features/support/chatContract.ts'
import { endpoint, typed, type NoFields } from '../../src/services/endpoint.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { keepPicture } from './uploads.ts'

const uploaded = { pic_path: '' }
const pictureFiles = [
  chatPicture,
  ...['headimg', 'evaluateimg'].map((kind) =>
    endpoint(`/api/upload/${kind}`, { fields: typed<NoFields>(), data: uploaded }),
  ),
]
const pictureText = endpoint('/api/upload/headimgBase64', {
  fields: typed<{ images: string }>(),
  data: uploaded,
})

export const uploadRoutes = [
  ...pictureFiles.map((pictureFile) =>
    on(pictureFile, async ({ member, shop, file }) => {
      member()
      if (!file) throw new Refusal('请选择图片')
      return ok({ pic_path: keepPicture(shop.uploads, file.type, new Uint8Array(await file.arrayBuffer())) })
    }),
  ),
  on(pictureText, ({ member, shop, fields }) => {
    member()
    // With data:image/png;base64, in front, the type is image/png; bare base64 counts as JPEG. If
    // the input doesn't match as a whole, for example because of a line break, text stays empty
    // and is refused below.
    const [, type = 'image/jpeg', text = ''] =
      /^(?:data:([\w/]+);base64,)?([\w+/=]+)$/.exec(fields.images ?? '') ?? []
    if (!text) throw new Refusal('请选择图片')
    return ok({ pic_path: keepPicture(shop.uploads, type, new Uint8Array(Buffer.from(text, 'base64'))) })
  }),
]
