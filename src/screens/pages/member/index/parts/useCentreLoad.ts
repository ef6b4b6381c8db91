import { watch } from 'vue'
import { onPullDownRefresh, onShow } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import { storedToken } from '@/services/session'
import { useLoad, type LoadOptions } from '@/ui/states/useLoad'

interface CentreLoadOptions<Data, Extra extends object> extends LoadOptions<Data, Extra> {
  /** Whether to load at all; for members unless given. */
  when?: () => boolean
}

const isLoggedIn = () => Boolean(storedToken())

/** A part of the customer centre. It is loaded on every show and when the user pulls the screen down. */
export function useCentreLoad<Data, Extra extends object>(
  ask: () => Promise<Reply<Data, Extra>>,
  { when = isLoggedIn, ...options }: CentreLoadOptions<Data, Extra> = {},
) {
  const update = () => (when() ? part.load() : undefined)
  // Comes before `useLoad`, which then needn't try a lost load again.
  onShow(() => void update())
  const part = useLoad(ask, { succeeded: ({ code }) => code === 0, ...options, lazy: true })
  watch(when, update)
  onPullDownRefresh(update)
  return part
}
