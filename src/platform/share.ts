import { config } from '@/services/config'
import { copyText } from './clipboard'
import { showToast } from './dialogs'
import { formatAddress, parseAddress, type ShareMessage } from './screens'
import { openShareSheet } from './shareSheet'

/** Opens the share sheet, or copies the link where there is none. */
export async function share({ title, path }: ShareMessage) {
  const url = config.h5Domain + formatAddress(parseAddress(path))
  if ((await openShareSheet({ title, url })) !== undefined) return
  const copied = await copyText(url)
  showToast({ title: copied ? '链接已复制' : '复制失败' })
}
