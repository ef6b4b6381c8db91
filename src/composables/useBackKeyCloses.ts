import { watch, type Ref } from 'vue'
import { holdBackKey } from '@/platform/screens'

/** While something lies over the screen, the phone's back key takes that away and leaves the screen open. */
export function useBackKeyCloses(shown: Ref<boolean>) {
  watch(
    shown,
    (isShown, _, onCleanup) => {
      if (!isShown) return
      const release = holdBackKey(() => {
        shown.value = false
        return true
      })
      onCleanup(release)
    },
    { immediate: true },
  )
}
