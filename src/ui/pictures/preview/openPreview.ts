import { createApp } from 'vue'
import { showToast } from '@/platform/dialogs'
import { lostText } from '@/services/request'

interface PreviewOptions {
  urls: string[]
  index?: number
  /** Adds a button that saves the current picture. */
  saveable?: boolean
}

/** Shows pictures full screen until the user taps one, goes back or the screen changes. */
export async function openPreview({ urls, index = 0, saveable = false }: PreviewOptions): Promise<void> {
  if (!urls.length) return
  try {
    const { default: PicturePreview } = await import('./PicturePreview.vue')
    const place = document.createElement('div')
    const preview = createApp(PicturePreview, {
      urls,
      index,
      saveable,
      onClosed() {
        preview.unmount()
        place.remove()
      },
    })
    // Inside the app's element, for its theme and width.
    document.querySelector('.app')?.append(place)
    preview.mount(place)
  } catch {
    showToast({ title: lostText })
  }
}
