import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { isOnTop, topScreen } from '@/platform/screens'
import { saveOnPhone } from './saveOnPhone'

/** Downloads a PDF for the phone's viewer. The file has the name from its address unless given. */
export async function openPdf(address: string, name?: string) {
  const saved = await saveOnPhone(address, {
    type: 'pdf',
    name,
    follow(load) {
      const screen = topScreen.value
      showLoading({ title: '加载中', mask: true })
      return load().finally(() => isOnTop(screen) && hideLoading())
    },
  })
  if (saved) showToast({ title: '下载成功' })
}
