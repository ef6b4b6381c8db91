import { ref } from 'vue'
import { onHide, onShow } from '@/platform/screens'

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
