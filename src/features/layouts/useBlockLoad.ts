import { inject, watch, type InjectionKey } from 'vue'
import type { Reply } from '@/services/endpoint'
import { useLoad, type Load } from '@/ui/states/useLoad'

export type BlockLoad = Pick<Load<unknown>, 'busy' | 'data'>

/** The loads of the block at a place in the layout. */
export const blockPlace: InjectionKey<BlockLoad[]> = Symbol('block place')

/**
 * Loads what a layout's block shows besides its settings, such as goods: again when the fields of its request change,
 * and whenever the screen shows, since prices and rights change with time and with a login. A refusal keeps what is
 * there, unless it was asked for with other fields.
 */
export function useBlockLoad<Fields extends object, Data>(
  ask: (fields: Fields) => Promise<Reply<Data>>,
  fields: () => Fields,
) {
  const load = useLoad(() => ask(fields()))
  inject(blockPlace, undefined)?.push(load)
  // Each new layout brings new records, mostly with the same settings.
  watch(
    () => JSON.stringify(fields()),
    () => {
      load.data = undefined
      void load.load()
    },
  )
  return load
}
