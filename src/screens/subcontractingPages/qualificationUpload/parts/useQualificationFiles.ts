import { documentType } from '@/features/qualifications/certificates'
import { showToast } from '@/platform/dialogs'
import { canSave, downloadFile, openDocument } from '@/platform/files'
import { uploadWithProgress } from '@/ui/form/pictureProgress'
import { useAction } from '@/ui/form/useAction'
import { useTransfer } from '@/ui/popups/useTransfer'

/** Uploads the customer's pictures and downloads the shop's templates. */
export function useQualificationFiles() {
  const { transfer, follow, closed } = useTransfer()

  /** Lets the customer choose a picture and passes on its stored path. */
  const { run: uploadPicture, busy: isUploading } = useAction(async (uploaded: (path: string) => void) => {
    const path = await uploadWithProgress({ follow })
    if (path === undefined || closed()) return
    if (path) uploaded(path)
    showToast({ title: path ? '资质上传成功' : '资质上传失败' })
  })

  async function downLoadTemplate(address: string) {
    const type = documentType(address)
    if (!type) return showToast({ title: '不支持该文件类型' })
    if (!canSave()) return
    const download = follow('下载中...', (options) => downloadFile(address, options))
    const file = await download.catch(() => undefined)
    if (closed()) return
    if (file?.status !== 200) return showToast({ title: '下载失败' })
    const opened = await openDocument(file.blob, type, file.name)
    showToast({ title: opened ? '保存成功' : '保存失败' })
  }

  return { transfer, uploadPicture, isUploading, downLoadTemplate }
}
