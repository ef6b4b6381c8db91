import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

interface NearOptions {
  /** What the element usually measures. */
  height: number
  /** It is near the visible ones from the beginning. */
  first?: boolean
  /** Once near, it stays so. */
  stays?: boolean
}

/**
 * Whether an element of a long list is near the visible ones and should be drawn, and the height of the place that it
 * keeps otherwise.
 */
export function useNear(
  element: Readonly<Ref<HTMLElement | null>>,
  { height, first = false, stays }: NearOptions,
) {
  const isNear = ref(first)
  const placeHeight = ref(height)

  function follow([entry]: IntersectionObserverEntry[]) {
    // A screen that is kept behind others stays as it was.
    if (!entry || !element.value?.isConnected) return
    if (isNear.value && !entry.isIntersecting) placeHeight.value = element.value.offsetHeight
    isNear.value = entry.isIntersecting
    if (stays && isNear.value) observer?.disconnect()
  }

  let observer: IntersectionObserver | undefined
  onMounted(() => {
    if (!element.value) return
    // As far as the screen is high above and below what is visible.
    observer = new IntersectionObserver(follow, {
      root: element.value.closest('.paged-list--area, .scroll-area, .screen'),
      rootMargin: '100% 0px',
    })
    observer.observe(element.value)
  })
  onBeforeUnmount(() => observer?.disconnect())

  return { isNear, placeHeight }
}
