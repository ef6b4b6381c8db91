import { shallowReactive, watch } from 'vue'
import { currentLogin } from '@/services/session'

interface Change {
  num: number
  /** Sends it. Resolves with whether the shop has taken it. */
  save: () => Promise<boolean>
}

/**
 * Quantities that the shop doesn't have yet, by the id of their row. Every tap counts: what the user changes while one is
 * being sent goes out afterwards, and of each row only the last number.
 */
export function useUnsaved() {
  const changes = shallowReactive(new Map<number, Change>())
  let saving: Promise<boolean> | undefined

  // What still waits was meant for his own cart, or at the prices of his customer. At once, before the next one is sent.
  watch(currentLogin, () => changes.clear(), { flush: 'sync' })

  async function saveAll() {
    let isAllTaken = true
    for (let [next] = changes; next; [next] = changes) {
      const [id, change] = next
      const isTaken = await change.save()
      if (changes.get(id) !== change) continue
      changes.delete(id)
      isAllTaken &&= isTaken
    }
    saving = undefined
    return isAllTaken
  }

  return {
    numOf: (id: number) => changes.get(id)?.num,
    change(id: number, num: number, save: Change['save']) {
      changes.set(id, { num, save })
      saving ??= saveAll()
    },
    /** Waits for them. Resolves with whether the shop has all that is shown. */
    saved: async () => (await saving) ?? true,
  }
}
