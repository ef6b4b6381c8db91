import { showToast } from '@/platform/dialogs'
import { isRecord, readJson } from '@/platform/json'
import { answered, request } from '@/services/api'
import { openPdf } from '@/services/openPdf'
import { img, isWebAddress } from '@/services/util'

/** Some shops keep the document's path as it is, others in a record. */
function documentPath(text: unknown): string {
  const record = readJson(text, isRecord)
  const path = record ? record.url : text
  return typeof path === 'string' ? path : ''
}

/** Fetches the shop's own licences and opens them. */
export async function downloadAptitude() {
  const { code, data, message } = await answered(request('/api/site/info', {}))
  if (code === 0 && data) await downLoadPdf(img(documentPath(data.qualifications_url)))
  else showToast({ title: message })
}

export async function downLoadPdf(address: string) {
  if (!isWebAddress(address) || !/\.pdf$/i.test(address)) {
    showToast({ title: '下载文件不存在，请联系管理员' })
    return
  }
  await openPdf(address)
}
