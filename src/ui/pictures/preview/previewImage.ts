import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { openPreview } from './openPreview'
import { isOnTop, topScreen } from '@/platform/screens'
import { networkTimeout } from '@/platform/network'

async function fetchPicture(address: string) {
  const picture = new Image()
  picture.src = address
  await picture.decode()
}

/** Shows pictures full screen once all are loaded. */
export async function previewImage(position: number, addresses: string[]): Promise<void> {
  const screen = topScreen.value
  showLoading({ title: '加载中...', mask: true })
  try {
    await Promise.race([
      Promise.all(addresses.map(fetchPicture)),
      new Promise((_, reject) => setTimeout(reject, networkTimeout)),
    ])
  } catch {
    if (isOnTop(screen)) showToast({ title: '图片加载失败' })
    return
  } finally {
    // Before the preview opens, because it gives the focus back.
    hideLoading()
  }
  if (isOnTop(screen)) await openPreview({ urls: addresses, index: position })
}
