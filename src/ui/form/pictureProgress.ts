import { whileCovered } from '@/platform/dialogs'
import { chooseImages, compressImage } from '@/platform/media'
import { sendPicture } from '@/services/uploads'
import type { useTransfer } from '@/ui/popups/useTransfer'

type Follow = ReturnType<typeof useTransfer>['follow']

/** Uploads a picture, with the progress for `<progress-popup>`. Resolves with its path, which is empty after a failure. */
export async function sendWithProgress(picture: File, follow: Follow): Promise<string> {
  const { path = '' } = await follow(
    '上传中...',
    (options) =>
      sendPicture(picture, {
        url: '/api/upload/headimg',
        fields: { app_type: 'weapp', app_type_name: '微信小程序' },
        timeout: 120_000,
        ...options,
      }),
    '上传完成,等待服务器处理...',
  )
  return path
}

/** Lets the user choose a picture and uploads it as above. Resolves with nothing if the user chose none. */
export async function uploadWithProgress({ follow }: { follow: Follow }): Promise<string | undefined> {
  const [file] = await chooseImages({ count: 1 })
  if (!file) return undefined
  return sendWithProgress(await whileCovered('上传中...', () => compressImage(file)), follow)
}
