import { isIos, isWeiXin } from '@/platform/device'
import { showModal, showToast, untilToastEnds } from '@/platform/dialogs'
import { canSave, loadFile, saveFile, type FileWish, type OnProgress } from '@/platform/files'
import { leaveFor } from '@/platform/screens'
import { isWebAddress } from '@/services/navigation'
import { hasEntries } from '@/ui/form/useLeaveQuestion'
import { isPopupOpen } from '@/ui/popups/openPopup'

interface Saving extends FileWish {
  /** Shows how the loading goes. */
  follow?: (load: (onProgress?: OnProgress) => Promise<File>) => Promise<File>
}

/** Other hosts may refuse their files to scripts, but not to the browser itself. */
const isElsewhere = (address: string) =>
  isWebAddress(address) && URL.canParse(address) && new URL(address).origin !== location.origin

/** Asks the user to open this screen in a normal browser. */
async function leadToBrowser() {
  const confirmed = await showModal({ content: '点击右上角跳转到浏览器打开', showCancel: false })
  // On iPhones, the messaging app opens the address that was loaded last. That may be an earlier screen's, so this one is loaded.
  // A popup, such as a poster that the user wants to save, would be lost.
  const mayReload = !hasEntries() && !isPopupOpen.value
  if (confirmed && isIos && isWeiXin && mayReload) await leaveFor(location.href)
}

/**
 * Downloads a file and saves it on the phone: pictures in the album, documents for their viewer. Goes on when the user leaves
 * the screen. Resolves with true once the file is saved. Otherwise, the user has seen a message or has cancelled.
 */
export async function saveOnPhone(path: string, { follow = (load) => load(), ...wish }: Saving = {}) {
  if (!canSave()) {
    void leadToBrowser()
    return false
  }
  // Browsers encode everything but the "%" in a name like "0.9%氯化钠.pdf". A name with a Chinese character or a space isn't
  // encoded yet, so each "%" in it is encoded here. What follows a "?", such as a signature, is always encoded already.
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
