import { nextTick, ref, watch } from 'vue'
import { onForeground } from '@/platform/foreground'
import { topScreen } from '@/platform/screens'

/** Counts how often lost pictures have been asked for again. */
const round = ref(0)

/** Asks for lost pictures again when the connection returns and when a screen or the app shows again. */
export function followPictures() {
  async function askAgain() {
    round.value += 1
    await nextTick()
    for (const picture of document.images) {
      const address = picture.getAttribute('src')
      if (address && picture.complete && !picture.naturalWidth) picture.setAttribute('src', address)
    }
  }
  window.addEventListener('online', () => void askAgain())
  onForeground(() => void askAgain())
  watch(topScreen, () => void askAgain())
}

/** Whether a picture couldn't be loaded, for components that show a different one then. */
export function usePictureFailure(path: () => string | undefined) {
  const failed = ref(false)
  watch([path, round], () => {
    failed.value = false
  })
  return failed
}
