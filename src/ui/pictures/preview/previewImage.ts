import { hideLoading, showLoading, showToast } from '@/platform/dialogs'
import { openPreview } from './openPreview'
import { isOnTop, topScreen } from '@/platform/screens'
import { networkTimeout } from '@/platform/network'
import { within } from '@/platform/wait'

async function fetchPicture(address: string) {
  const picture = new Image()
  picture.src = address
  await picture.decode()
}

/** Shows pictures full screen once all are loaded. */
export async function previewImage(position: number, addresses: string[]): Promise<void> {
  const screen = topScreen.value
  showLoading({ title: '加载中...', mask: true })
  const pictures = Promise.all(addresses.map(fetchPicture))
  const areLoaded = await within(networkTimeout / 1000, pictures).catch(() => undefined)
  // Before the preview opens, because it gives the focus back.
  hideLoading()
  if (!isOnTop(screen)) return
  if (!areLoaded) return showToast({ title: '图片加载失败' })
  await openPreview({ urls: addresses, index: position })
}
