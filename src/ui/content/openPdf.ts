import { showToast, whileWaiting } from '@/platform/dialogs'
import { saveOnPhone } from './saveOnPhone'

/** Downloads a PDF for the phone's viewer. Without a `name`, the file keeps the one from its address. */
export async function openPdf(address: string, name?: string) {
  const saved = await saveOnPhone(address, {
    type: 'pdf',
    name,
    follow: (load) => whileWaiting('加载中', load),
  })
  if (saved) showToast({ title: '下载成功' })
}
