import { onPullDownRefresh } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import { isLoggedIn } from '@/services/session'
import { useLoad, type LoadOptions } from '@/ui/states/useLoad'

/** A part of the customer centre, for members unless `when` says otherwise. Pulling the screen down loads it again. */
export function useCentreLoad<Data, Extra extends object>(
  ask: () => Promise<Reply<Data, Extra>>,
  { when = () => isLoggedIn(), ...options }: LoadOptions<Data, Extra> = {},
) {
  const part = useLoad(ask, { ...options, when })
  onPullDownRefresh(() => (when() ? part.load() : undefined))
  return part
}
