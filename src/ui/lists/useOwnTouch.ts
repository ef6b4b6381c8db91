import { ref } from 'vue'

/** Whether anything between both elements is scrolled down. */
function isScrolledWithin(target: Element, outer: EventTarget | null) {
  for (let element: Element | null = target; element && element !== outer; element = element.parentElement) {
    if (element.scrollTop > 0) return true
  }
  return false
}

/**
 * For an area that can be pulled down: `foreign` is set while a touch began on a popup, on another such area inside it,
 * or on one that has yet to be scrolled to its top, and must not pull this one.
 */
export function useOwnTouch() {
  const foreign = ref(false)
  const touched = ({ target, currentTarget }: TouchEvent) => {
    foreign.value =
      target instanceof Element &&
      (target.closest('.van-popup, .van-pull-refresh') !== currentTarget ||
        isScrolledWithin(target, currentTarget))
  }
  return { foreign, touched }
}
