import { config } from './config'
import { copy } from './device'
import { showToast } from '@/platform/dialogs'
import { formatAddress, parseAddress, type ShareMessage } from '@/platform/screens'
import { openShareSheet } from '@/platform/shareSheet'

/** Opens the share sheet, or copies the link where there is none. */
export async function share({ title, path }: ShareMessage) {
  const url = config.h5Domain + formatAddress(parseAddress(path))
  if ((await openShareSheet({ title, url })) !== undefined) return
  await copy(url, () => showToast({ title: '链接已复制' }))
}
