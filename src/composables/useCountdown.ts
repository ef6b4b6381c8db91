import { computed, onScopeDispose, ref } from 'vue'
import { onForeground } from '@/platform/foreground'
import { countDown } from '@/services/util/time'

/**
 * Counts down to a moment by the clock, so that it is right again after the phone has slept. It goes on while another
 * screen covers its own and ends with its component.
 */
export function useCountdown(finished?: () => void) {
  let deadline = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  const seconds = ref(0)

  function tick() {
    clearTimeout(timer)
    const left = deadline - Date.now()
    seconds.value = left > 0 ? Math.ceil(left / 1000) : 0
    // Just after the next whole second.
    if (left > 0) timer = setTimeout(tick, left % 1000 || 1000)
    else if (deadline) {
      deadline = 0
      finished?.()
    }
  }

  /** Counts to a moment, in milliseconds since the epoch. One that has passed is not counted, nor told as finished. */
  function startUntil(moment: number) {
    deadline = moment > Date.now() ? moment : 0
    tick()
  }

  /** Counts for so many seconds from now, as between two times of the shop's own clock. */
  const start = (length: number) => startUntil(Date.now() + length * 1000)

  /** Ends it early, without a word. */
  function stop() {
    deadline = 0
    tick()
  }

  const stopListening = onForeground(tick)
  onScopeDispose(() => {
    stop()
    stopListening()
  })

  return {
    /** The whole seconds left; 0 when nothing is counted. */
    seconds,
    /** The same as days, hours, minutes and seconds. */
    parts: computed(() => countDown(seconds.value)),
    start,
    startUntil,
    stop,
  }
}
