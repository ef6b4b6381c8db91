import { shallowReactive, watch } from 'vue'
import { currentLogin } from './session'

interface Change {
  num: number
  /** Sends it. Resolves with whether the shop has taken it. */
  save: () => Promise<boolean>
}

/**
 * Quantities in the cart that the shop doesn't have yet, by the id of their row; 0 deletes it. Every tap counts: what the
 * user changes while one is being sent goes out afterwards, and of each row only the last number.
 */
export function useUnsaved() {
  const changes = shallowReactive(new Map<number, Change>())
  let saving: Promise<boolean> | undefined

  // What still waits was meant for his own cart, or at the prices of his customer. At once, before the next one is sent.
  watch(currentLogin, () => changes.clear(), { flush: 'sync' })

  async function saveAll() {
    let isAllTaken = true
    for (let [next] = changes.values(); next; [next] = changes.values()) {
      const isTaken = await next.save()
      // The others have changed again.
      const ids = [...changes.keys()].filter((id) => changes.get(id) === next)
      for (const id of ids) changes.delete(id)
      if (ids.length) isAllTaken &&= isTaken
    }
    saving = undefined
    return isAllTaken
  }

  return {
    numOf: (id: number) => changes.get(id)?.num,
    /** Several rows change together, with one request. */
    change(ids: number[], num: number, save: Change['save']) {
      const change = { num, save }
      for (const id of ids) changes.set(id, change)
      saving ??= saveAll()
    },
    /** Waits for them. Resolves with whether the shop has all that this user was shown. */
    async saved() {
      const asking = currentLogin()
      const isAllTaken = (await saving) ?? true
      return isAllTaken && asking === currentLogin()
    },
  }
}

/** What the customer has changed on goods cards, by `sku_id`. A card may be gone and back before the shop has answered. */
export const unsavedGoods = useUnsaved()
