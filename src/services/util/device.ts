import { copyText } from '@/platform/clipboard'
import { showToast } from '@/platform/dialogs'

export { isAndroid } from '@/platform/device'

/** Puts a text on the clipboard and says so; the callback runs only when it is there. */
export async function copy(text: string, callback?: () => void): Promise<void> {
  const copied = await copyText(text)
  showToast({ title: copied ? '内容已复制' : '复制失败' })
  if (copied) callback?.()
}
