import { computed, ref } from 'vue'
import { onHide, onShow } from '@/platform/screens'
import { dateText } from '@/services/time'

/** The phone's time in milliseconds, new every second while the screen shows. */
export function useNow() {
  const now = ref(Date.now())
  let timer: ReturnType<typeof setInterval> | undefined

  function tick() {
    now.value = Date.now()
  }

  onShow(() => {
    clearInterval(timer)
    tick()
    timer = setInterval(tick, 1000)
  })
  onHide(() => clearInterval(timer))
  return now
}

/** The present day, as in 2024-03-05: another one when the app stays open past midnight. */
export function useToday() {
  const now = useNow()
  return computed(() => dateText(new Date(now.value)))
}
