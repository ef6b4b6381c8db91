import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { canSave, downloadFile, openDocument } from '@/platform/files'

/** Downloads a PDF and opens it with the phone's viewer. The file has the name from its address unless given. */
export async function openPdf(address: string, fileName?: string) {
  if (!canSave()) return
  showLoading({ title: '加载中', mask: true })
  try {
    const { status, blob, name } = await downloadFile(address)
    const opened = status === 200 && (await openDocument(blob, 'pdf', fileName ?? name))
    showToast({ title: opened ? '下载成功' : '下载失败' })
  } catch {
    showToast({ title: '下载失败' })
  } finally {
    hideLoading()
  }
}
