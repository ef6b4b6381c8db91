import { computed, ref } from 'vue'
import { onHide, onShow } from '@/platform/screens'
import { dateText } from '@/services/time'

/** The phone's time in milliseconds, renewed every `pause` milliseconds while the screen shows. */
export function useNow(pause = 1000) {
  const now = ref(Date.now())
  let timer: ReturnType<typeof setInterval> | undefined

  function tick() {
    now.value = Date.now()
  }

  onShow(() => {
    clearInterval(timer)
    tick()
    timer = setInterval(tick, pause)
  })
  onHide(() => clearInterval(timer))
  return now
}

/** Today's date, as in 2024-03-05. It changes if the app stays open past midnight. */
export function useToday() {
  const now = useNow(60_000)
  return computed(() => dateText(new Date(now.value)))
}
