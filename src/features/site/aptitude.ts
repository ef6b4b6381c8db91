import { showToast } from '@/platform/dialogs'
import { optional, readAs } from '@/platform/json'
import { isWebAddress } from '@/services/navigation'
import { img } from '@/services/pictures'
import { request, toastIfFailed } from '@/services/request'
import { openPdf } from '@/ui/content/openPdf'
import { siteInfo } from './contract'

/** Either a plain path or the JSON text of a record with `url`. */
const documentPath = (text: string) => readAs(text, optional({ url: '' }))?.url ?? text

/** Downloads and opens the shop's own licences. */
export async function downloadAptitude() {
  const reply = await request(siteInfo, {})
  if (toastIfFailed(reply)) return
  const address = img(documentPath(reply.data?.qualifications_url ?? ''))
  if (isWebAddress(address) && /\.pdf$/i.test(address)) await openPdf(address)
  else showToast({ title: '下载文件不存在，请联系管理员' })
}
