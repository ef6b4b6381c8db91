import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { chooseImages, compressImage } from '@/platform/media'
import { lostText } from '@/services/request'
import { sendPicture } from '@/services/uploads'

interface UploadOptions extends Record<string, string | undefined> {
  /** The kind of upload, such as "evaluateimg". */
  path: string
}

/**
 * Lets the user choose up to `count` pictures, uploads them in order and passes on their paths. The first failure stops
 * the upload and is told in a toast.
 */
export async function upload(
  count: number,
  options: UploadOptions,
  callback: (paths: string[]) => void,
  url = `/api/upload/${options.path}`,
): Promise<void> {
  const files = await chooseImages({ count })
  if (!files.length) return
  const fields = { app_type: 'APP', app_type_name: 'APP支付', ...options }
  const paths: string[] = []
  showLoading({ title: '上传中...', mask: true })
  try {
    for (const file of files) {
      const { path, message } = await sendPicture(await compressImage(file), { url, fields })
      if (!path) return showToast({ title: message || '上传失败' })
      paths.push(path)
    }
  } catch {
    return showToast({ title: lostText })
  } finally {
    hideLoading()
  }
  callback(paths)
}
