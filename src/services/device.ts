import { copyText } from '@/platform/clipboard'
import { showToast } from '@/platform/dialogs'

/** Copies a text and tells the user. The callback is only called on success. */
export async function copy(text: string, callback?: () => void): Promise<void> {
  const copied = await copyText(text)
  showToast({ title: copied ? '内容已复制' : '复制失败' })
  if (copied) callback?.()
}
