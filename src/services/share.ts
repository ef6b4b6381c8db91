import { config } from './config'
import { copyText } from '@/platform/clipboard'
import { showToast } from '@/platform/dialogs'
import { formatAddress, parseAddress, type ShareMessage } from '@/platform/screens'
import { openShareSheet } from '@/platform/shareSheet'

/** Opens the share sheet, or copies the link where there is none. */
export async function share({ title, path }: ShareMessage) {
  const url = config.h5Domain + formatAddress(parseAddress(path))
  if ((await openShareSheet({ title, url })) !== undefined) return
  const copied = await copyText(url)
  showToast({ title: copied ? '链接已复制' : '复制失败' })
}
