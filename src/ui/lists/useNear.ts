import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'
import { scroller } from './useOwnTouch'

interface NearOptions {
  /** It is near the visible ones from the beginning. */
  first?: boolean
  /** Once near, it stays so. */
  stays?: boolean
  /** Called before that changes, with where the element is. */
  changes?: (isNear: boolean, place: DOMRectReadOnly) => void
}

/** Whether an element of a long page is near what is visible, and should be drawn. */
export function useNear(
  element: Readonly<Ref<HTMLElement | null>>,
  { first = false, stays, changes }: NearOptions = {},
) {
  const isNear = ref(first)

  function follow(entries: IntersectionObserverEntry[]) {
    // On a busy phone several come at once. The last one tells how it is now.
    const entry = entries.at(-1)
    // A screen that is kept behind others stays as it was.
    if (!entry || !element.value?.isConnected) return
    if (entry.isIntersecting !== isNear.value) changes?.(entry.isIntersecting, entry.boundingClientRect)
    isNear.value = entry.isIntersecting
    if (stays && isNear.value) observer?.disconnect()
  }

  let observer: IntersectionObserver | undefined
  onMounted(() => {
    if (!element.value) return
    // As far as the screen is high above and below what is visible.
    observer = new IntersectionObserver(follow, {
      root: element.value.closest(scroller),
      rootMargin: '100% 0px',
    })
    observer.observe(element.value)
  })
  onBeforeUnmount(() => observer?.disconnect())

  return isNear
}
