import { watch, type Ref } from 'vue'
import { holdBackKey, useScreen } from '@/platform/screens'

/** Makes the phone's back key close a popup instead of the screen. */
export function useBackKeyCloses(shown: Ref<boolean>) {
  // The popup may open late, when another screen is already on top.
  const screen = useScreen()
  watch(
    shown,
    (isShown, _, onCleanup) => {
      if (!isShown) return
      const release = holdBackKey(() => {
        shown.value = false
        return true
      }, screen)
      onCleanup(release)
    },
    { immediate: true },
  )
}
