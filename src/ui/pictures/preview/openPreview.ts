import { openPopup } from '@/ui/popups/openPopup'

/** Shows pictures full screen until the user taps one, goes back or the screen changes. */
export async function openPreview({
  urls,
  index = 0,
  saveable = false,
}: {
  urls: string[]
  index?: number
  saveable?: boolean
}) {
  if (urls.length) await openPopup(() => import('./PicturePreview.vue'), { urls, index, saveable })
}
