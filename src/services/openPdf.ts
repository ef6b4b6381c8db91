import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { downloadFile, openDocument } from '@/platform/files'

/** Fetches a PDF from the shop, or from a web address, and gives it to the phone's viewer. */
export async function openPdf(address: string) {
  showLoading({ title: '加载中', mask: true })
  try {
    const { status, blob, name } = await downloadFile(address)
    const opened = status === 200 && openDocument(blob, 'pdf', name)
    showToast({ title: opened ? '下载成功' : '下载失败' })
  } catch {
    showToast({ title: '下载失败' })
  } finally {
    hideLoading()
  }
}
