import { ref } from 'vue'

/**
 * For an area that can be pulled down: `foreign` is set while a touch began on a popup or another such area inside it,
 * and must not pull this one.
 */
export function useOwnTouch() {
  const foreign = ref(false)
  const touched = ({ target, currentTarget }: TouchEvent) => {
    foreign.value =
      target instanceof Element && target.closest('.van-popup, .van-pull-refresh') !== currentTarget
  }
  return { foreign, touched }
}
