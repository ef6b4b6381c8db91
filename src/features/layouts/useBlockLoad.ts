import { inject, watch, type InjectionKey } from 'vue'
import type { Reply } from '@/services/endpoint'
import { useLoad, type Load } from '@/ui/states/useLoad'

export type BlockLoad = Pick<Load<unknown>, 'busy' | 'data'>

/** The loads of the block at a place in the layout. */
export const blockPlace: InjectionKey<BlockLoad[]> = Symbol('block place')

/**
 * Loads what a layout's block shows besides its settings, such as goods. Loads again when the fields of its request change,
 * and whenever the screen shows, since prices and rights change with time and with a login. After a refusal the old data
 * stay, unless the fields have changed.
 */
export function useBlockLoad<Fields extends object, Data>(
  ask: (fields: Fields) => Promise<Reply<Data>>,
  fields: () => Fields,
) {
  const load = useLoad(() => ask(fields()))
  inject(blockPlace, undefined)?.push(load)
  // Each new layout brings new objects, mostly with the same settings, so their contents are compared.
  watch(
    () => JSON.stringify(fields()),
    () => {
      load.data = undefined
      void load.load()
    },
  )
  return load
}
