/*
 * Connects choosing and uploading a picture, and saving a template, with one shared `transfer`
 * that shows their progress. Each ends in a short message about the outcome.
 */
import { documentType } from '@/features/qualifications/certificates'
import { showToast } from '@/platform/dialogs'
import { saveOnPhone } from '@/ui/content/saveOnPhone'
import { uploadWithProgress } from '@/ui/form/pictureProgress'
import { useAction } from '@/ui/form/useAction'
import { useTransfer } from '@/ui/popups/useTransfer'

/** Uploads the customer's pictures and downloads the shop's templates. */
export function useQualificationFiles() {
  const { transfer, follow, closed } = useTransfer()

  /** Lets the customer choose a picture and passes on its stored path. */
  const { run: uploadPicture, busy: isUploading } = useAction(async (uploaded: (path: string) => void) => {
    const path = await uploadWithProgress({ follow })
    // Without a path, or once `closed()` is true, it ends silently. An empty path goes on and
    // counts as a failure: `uploaded` isn't called, so the former picture stays.
    if (path === undefined || closed()) return
    if (path) uploaded(path)
    showToast({ title: path ? '资质上传成功' : '资质上传失败' })
  })

  async function downLoadTemplate(address: string) {
    const type = documentType(address)
    // Checked first, so nothing is downloaded for a type that can't be saved.
    if (!type) return showToast({ title: '不支持该文件类型' })
    const saved = await saveOnPhone(address, {
      type,
      follow: (load) => follow('下载中...', ({ onProgress }) => load(onProgress)),
    })
    if (saved) showToast({ title: '保存成功' })
  }

  return { transfer, uploadPicture, isUploading, downLoadTemplate }
}
