import { nextTick, ref, watch } from 'vue'

/** For how many milliseconds of every second frame things are drawn. A single thing may take a slow phone longer. */
const budget = 6

/**
 * How many things of a long page to draw: `first` at once, the others in the frames that follow, so that neither the first
 * ones nor the user's taps wait for all of them. `step` things are drawn together. When `count` has been 0, it starts again
 * with `first`.
 */
export function useInTurn(count: () => number, first: number, step = () => 1) {
  const drawn = ref(first)

  async function drawMore() {
    const start = performance.now()
    do {
      drawn.value += step()
      await nextTick()
    } while (drawn.value < count() && performance.now() - start < budget)
  }

  watch(
    [drawn, count],
    ([, all], _before, onCleanup) => {
      if (!all) drawn.value = first
      if (drawn.value >= all) return
      let timer: ReturnType<typeof setTimeout> | undefined
      // The frame in between shows what the last turn has drawn.
      let frame = requestAnimationFrame(() => {
        frame = requestAnimationFrame(() => {
          timer = setTimeout(() => void drawMore())
        })
      })
      onCleanup(() => {
        cancelAnimationFrame(frame)
        clearTimeout(timer)
      })
    },
    { immediate: true },
  )
  return drawn
}
