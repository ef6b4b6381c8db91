import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { chooseImages, compressImage } from '@/platform/media'
import { lostText } from '../api'
import { sendPicture } from '../pictureUpload'

interface UploadOptions extends Record<string, string | undefined> {
  /** The kind of upload, as in "evaluateimg". */
  path: string
}

/**
 * Lets the user choose up to that many pictures, sends them one after another and hands on their stored paths in the
 * order chosen. The first that fails ends it: the user is told, and the callback isn't called.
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
