import { nextTick, ref, watch } from 'vue'

/** Milliseconds of each second frame in which things are drawn. One of them may take a slow phone longer. */
const budget = 6

/**
 * How many things of a long page to draw: `first` at once, the others in the frames that follow, so that neither the
 * user's finger nor what he sees first has to wait for all of them. `step` are drawn together. Starts anew after there
 * was nothing to draw.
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
