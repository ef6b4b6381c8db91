import { showToast, whileCovered } from '@/platform/dialogs'
import { compressImage } from '@/platform/media'
import { sendPicture } from '@/services/uploads'

interface UploadOptions extends Record<string, string | undefined> {
  /** The kind of upload, such as "evaluateimg". */
  path: string
}

/**
 * Uploads pictures in order, and resolves with the paths of those that were stored. The first failure shows and ends the
 * upload.
 */
export const uploadPictures = (files: File[], options: UploadOptions, url: string) =>
  whileCovered('上传中...', async () => {
    const fields = { app_type: 'APP', app_type_name: 'APP支付', ...options }
    const paths: string[] = []
    for (const file of files) {
      const { path, message } = await sendPicture(await compressImage(file), { url, fields })
      if (!path) {
        showToast({ title: message || '上传失败' })
        break
      }
      paths.push(path)
    }
    return paths
  })
