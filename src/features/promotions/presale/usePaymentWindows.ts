import { ref } from 'vue'
import { showAgain, useScreen } from '@/platform/screens'
import { endOf } from '@/services/time'
import { useCountdown } from '@/ui/useCountdown'
import type { PresaleOrder } from './contract'

/** Loads the screen again when the time for paying the rest of one of its presale orders begins or ends. */
export function usePaymentWindows() {
  const screen = useScreen()
  const { startUntil } = useCountdown(() => showAgain(screen))
  /** The shop's time of its last answer, in seconds. */
  const timestamp = ref(0)

  function startCountdown(orders: readonly PresaleOrder[], time: number) {
    timestamp.value = time
    // In the second `pay_start_time` itself, the rest can't be paid yet.
    const changes = orders.flatMap(({ pay_start_time, pay_end_time }) => [pay_start_time + 1, pay_end_time])
    const [next = 0] = changes.filter((change) => change > time).sort((one, other) => one - other)
    startUntil(endOf(next, time))
  }

  return { timestamp, startCountdown }
}
