import { ref } from 'vue'

/** Whether anything from the one element up to the other is scrolled down. */
function isScrolledWithin(target: Element | null | undefined, outer: EventTarget | null) {
  for (let element = target; element && element !== outer; element = element.parentElement) {
    if (element.scrollTop > 0) return true
  }
  return false
}

/** What scrolls on its own. */
export const scroller = '.paged-list--area, .scroll-area, .screen'

/**
 * For an area that can be pulled down: `foreign` is set while a touch began on a popup, on another such area inside it,
 * or on one that has yet to be scrolled to its top, and must not pull this one. Neither does a touch that scrolls what
 * lies around the area back to its top, or the whole page, which moves while it is zoomed or the keyboard covers it.
 */
export function useOwnTouch() {
  const foreign = ref(false)
  const touched = ({ target, currentTarget }: TouchEvent) => {
    foreign.value =
      target instanceof Element &&
      (target.closest('.van-popup, .van-pull-refresh') !== currentTarget ||
        (window.visualViewport?.offsetTop ?? 0) > 0 ||
        isScrolledWithin(target, currentTarget) ||
        isScrolledWithin(target.closest(scroller)?.parentElement, null))
  }
  return { foreign, touched }
}
