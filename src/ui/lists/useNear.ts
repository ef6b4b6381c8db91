import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'
import { scroller } from './useOwnTouch'

interface NearOptions {
  /** The element is near the visible part from the beginning. */
  first?: boolean
  /** Once near, the element is always near. */
  stays?: boolean
  /** Called before the element becomes near or far, with its position. */
  changes?: (isNear: boolean, place: DOMRectReadOnly) => void
}

/** Whether an element of a long page is near what is visible, and should be drawn. */
export function useNear(
  element: Readonly<Ref<HTMLElement | null>>,
  { first = false, stays, changes }: NearOptions = {},
) {
  const isNear = ref(first)

  function follow(entries: IntersectionObserverEntry[]) {
    // On a busy phone, several entries arrive at once. The last one is current.
    const entry = entries.at(-1)
    // A screen that is kept behind others stays as it was: outside the document, its elements have no width.
    if (!entry?.boundingClientRect.width) return
    if (entry.isIntersecting !== isNear.value) changes?.(entry.isIntersecting, entry.boundingClientRect)
    isNear.value = entry.isIntersecting
    if (stays && isNear.value) observer?.disconnect()
  }

  let observer: IntersectionObserver | undefined
  onMounted(() => {
    if (!element.value) return
    // An element is near up to one screen height above and below the visible part.
    observer = new IntersectionObserver(follow, {
      root: element.value.closest(scroller),
      rootMargin: '100% 0px',
    })
    observer.observe(element.value)
  })
  onBeforeUnmount(() => observer?.disconnect())

  return isNear
}
