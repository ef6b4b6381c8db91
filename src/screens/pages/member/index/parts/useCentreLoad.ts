import { onPullDownRefresh } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import { storedToken } from '@/services/session'
import { useLoad, type LoadOptions } from '@/ui/states/useLoad'

/** A part of the customer centre, for members unless `when` says otherwise. Pulling the screen down loads it again. */
export function useCentreLoad<Data, Extra extends object>(
  ask: () => Promise<Reply<Data, Extra>>,
  { when = () => Boolean(storedToken()), ...options }: LoadOptions<Data, Extra> = {},
) {
  const part = useLoad(ask, { succeeded: ({ code }) => code === 0, ...options, when })
  onPullDownRefresh(() => (when() ? part.load() : undefined))
  return part
}
