import { computed, onScopeDispose, ref } from 'vue'
import { onForeground } from '@/platform/foreground'
import { countDown } from '@/services/time'

/** How long a shop may need to notice that the time is over, in milliseconds. */
const reaction = 1000

/**
 * A countdown by the clock, so it is right after the phone has slept. It goes on while other screens cover its own, and
 * ends with its component. `finished` is called a moment late, when the shop knows, too, that the time is over.
 */
export function useCountdown(finished?: () => void) {
  let deadline = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  const seconds = ref(0)

  function tick() {
    clearTimeout(timer)
    const left = deadline - Date.now()
    seconds.value = left > 0 ? Math.ceil(left / 1000) : 0
    // At the next whole second.
    if (left > 0) timer = setTimeout(tick, left % 1000 || 1000)
    else if (left > -reaction) timer = setTimeout(tick, left + reaction)
    else if (deadline) {
      deadline = 0
      finished?.()
    }
  }

  /** Counts down to a time in milliseconds since the epoch. If that time has passed, `finished` isn't called. */
  function startUntil(moment: number) {
    deadline = moment > Date.now() ? moment : 0
    tick()
  }

  /** Counts down from this many seconds. */
  const start = (length: number) => startUntil(Date.now() + length * 1000)

  /** Stops without calling `finished`. */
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
    /** Seconds left, or 0. */
    seconds,
    /** As days, hours, minutes and seconds. */
    parts: computed(() => countDown(seconds.value)),
    start,
    startUntil,
    stop,
  }
}
