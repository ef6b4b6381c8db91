import { watch, type Ref } from 'vue'
import { holdBackKey, useScreen } from '@/platform/screens'

/** While something lies over the screen, the phone's back key takes that away and leaves the screen open. */
export function useBackKeyCloses(shown: Ref<boolean>) {
  // It may come when the user has gone on to another screen.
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
