import { showToast, whileWaiting } from '@/platform/dialogs'
import { openPreview } from './openPreview'
import { isOnTop, topScreen } from '@/platform/screens'
import { networkTimeout } from '@/platform/network'
import { within } from '@/platform/wait'

async function canShow(address = '') {
  const picture = new Image()
  picture.src = address
  return picture.decode().then(
    () => true,
    () => false,
  )
}

/** Shows pictures full screen once the first one is loaded. The others may come later, or never. */
export async function previewImage(position: number, addresses: string[]): Promise<void> {
  const screen = topScreen.value
  // The cover ends before the preview opens, because it gives the focus back.
  const isLoaded = await whileWaiting('加载中...', () =>
    within(networkTimeout / 1000, canShow(addresses[position])),
  )
  if (!isOnTop(screen)) return
  if (!isLoaded) return showToast({ title: '图片加载失败' })
  await openPreview({ urls: addresses, index: position })
}
