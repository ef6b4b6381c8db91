import { watch } from 'vue'
import type { Reply } from '@/services/endpoint'
import { useLoad } from '@/ui/states/useLoad'

/**
 * Loads what a layout's block shows besides its settings, such as goods: again when the fields of its request change,
 * and whenever the screen shows, since prices and rights change with time and with a login. A refusal keeps what is
 * there.
 */
export function useBlockLoad<Fields extends object, Data>(
  ask: (fields: Fields) => Promise<Reply<Data>>,
  fields: () => Fields,
) {
  const load = useLoad(() => ask(fields()), { succeeded: ({ code }) => code === 0, everyShow: true })
  // Each new layout brings new records, mostly with the same settings.
  watch(
    () => JSON.stringify(fields()),
    () => void load.load(),
  )
  return load
}
