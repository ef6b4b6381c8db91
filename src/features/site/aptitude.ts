import { noSite } from './contract'
import { showToast } from '@/platform/dialogs'
import { isRecord, readJson, readRecord } from '@/platform/json'
import { answered, request } from '@/services/request'
import { openPdf } from '@/ui/content/openPdf'
import { img, isWebAddress } from '@/services/util'

/** Either a plain path or the JSON text of a record with `url`. */
function documentPath(text: string): string {
  const record = readJson(text)
  return isRecord(record) ? readRecord(record, { url: '' }).url : text
}

/** Downloads and opens the shop's own licences. */
export async function downloadAptitude() {
  const { code, data, message } = await answered(request('/api/site/info', {}))
  if (code === 0 && data) await downLoadPdf(img(documentPath(readRecord(data, noSite).qualifications_url)))
  else showToast({ title: message })
}

async function downLoadPdf(address: string) {
  if (!isWebAddress(address) || !/\.pdf$/i.test(address)) {
    showToast({ title: '下载文件不存在，请联系管理员' })
    return
  }
  await openPdf(address)
}
