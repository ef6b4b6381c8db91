import { showModal, showToast, untilToastEnds } from '@/platform/dialogs'
import { ensureCanSave, loadFile, saveFile, type FileWish, type OnProgress } from '@/platform/files'
import { isWebAddress } from '@/services/navigation'

interface Saving extends FileWish {
  /** Shows how the loading goes. */
  follow?: (load: (onProgress?: OnProgress) => Promise<File>) => Promise<File>
}

/** Other hosts may let only the browser itself have their files. */
const isElsewhere = (address: string) =>
  isWebAddress(address) && URL.canParse(address) && new URL(address).origin !== location.origin

/**
 * Downloads a file and saves it on the phone: pictures in the album, documents for their viewer. Also goes on when the user
 * leaves the screen. True when it is saved; otherwise he has been told, or has given it up himself.
 */
export async function saveOnPhone(path: string, { follow = (load) => load(), ...wish }: Saving = {}) {
  if (!ensureCanSave()) return false
  // Browsers encode all but the "%" in a name like "0.9%氯化钠.pdf". With a Chinese character or a space, none is encoded yet;
  // the signature behind a "?" always is.
  const address = path
    .replace(/^[^?]*[^!-~?][^?]*/, (name) => name.replaceAll('%', '%25'))
    .replace(/%(?![\da-f]{2})/gi, '%25')
  const file = await follow((onProgress) => loadFile(address, wish, onProgress)).catch(() => undefined)
  await untilToastEnds()
  if (file) return saveFile(file)
  if (!isElsewhere(address)) showToast({ title: '下载失败' })
  else if (await showModal({ title: '下载失败', content: '是否在浏览器中打开该文件？' }))
    window.open(address, '_blank', 'noopener')
  return false
}
