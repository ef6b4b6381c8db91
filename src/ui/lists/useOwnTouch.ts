import { ref } from 'vue'

/** Whether anything from the one element up to the other is scrolled down. */
function isScrolledWithin(target: Element | null | undefined, outer: EventTarget | null) {
  for (let element = target; element && element !== outer; element = element.parentElement) {
    if (element.scrollTop > 0) return true
  }
  return false
}

/** Whether the top of the page is out of view. On iOS 26 `offsetTop` stays above 0 after typing, although all is in view. */
function isPageMoved() {
  const { offsetTop = 0, height = 0 } = window.visualViewport ?? {}
  // Only `clientHeight` is rounded.
  return offsetTop > 0 && height < document.documentElement.clientHeight - 1
}

/** What scrolls on its own. */
export const scroller = '.paged-list--area, .scroll-area, .screen'

/**
 * For an area that can be pulled down: `foreign` is set while a touch is meant for something else and must not pull the area.
 * The touch may have begun on a popup or on another such area inside this one. It may scroll something inside or around the
 * area back to its top. Or it may move the whole page, while that is zoomed or the keyboard covers it.
 */
export function useOwnTouch() {
  const foreign = ref(false)
  const touched = ({ target, currentTarget }: TouchEvent) => {
    foreign.value =
      target instanceof Element &&
      (target.closest('.van-popup, .van-pull-refresh') !== currentTarget ||
        isPageMoved() ||
        isScrolledWithin(target, currentTarget) ||
        isScrolledWithin(target.closest(scroller)?.parentElement, null))
  }
  return { foreign, touched }
}
