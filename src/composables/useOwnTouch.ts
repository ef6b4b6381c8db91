import { ref } from 'vue'

/**
 * For what can be pulled down: a finger on a popup inside it, or on a list that can be pulled itself, is `foreign`.
 * `touched` listens to the touches as they begin.
 */
export function useOwnTouch() {
  const foreign = ref(false)
  const touched = ({ target, currentTarget }: TouchEvent) => {
    foreign.value =
      target instanceof Element && target.closest('.van-popup, .van-pull-refresh') !== currentTarget
  }
  return { foreign, touched }
}
