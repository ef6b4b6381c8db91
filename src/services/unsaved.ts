import { shallowRef, watch } from 'vue'
import type { CartEntry } from './cart'
import { currentLogin } from './session'

/** What a change is about. Goods that the cart doesn't hold yet have no `cart_id`, packages no `sku_id`. */
interface Row {
  cart_id: number
  sku_id?: number
}

interface Change {
  row: Row
  num: number
  /** Sends it. Resolves with whether the shop has taken it. */
  save: () => Promise<boolean>
}

/** Several rows can hold the same goods. */
export const isSameRow = (one: Row, other: Row) =>
  one.cart_id && other.cart_id ? one.cart_id === other.cart_id : one.sku_id === other.sku_id

const changes = shallowRef<Change[]>([])
let saving: Promise<void> | undefined
/** Counts the changes that the shop hasn't taken. The customer was told of each. */
let failures = 0

function forget() {
  changes.value = []
  saving = undefined
}
// What still waits was meant for his own cart, or at the prices of his customer. At once, before the next one is sent.
watch(currentLogin, forget, { flush: 'sync' })

async function saveAll() {
  const login = currentLogin()
  for (let [next] = changes.value; next; [next] = changes.value) {
    const { save } = next
    const isTaken = await save()
    // The next user has a queue of his own.
    if (login !== currentLogin()) return
    const others = changes.value.filter((change) => change.save !== save)
    // Otherwise all of it has changed again.
    if (!isTaken && others.length < changes.value.length) failures++
    changes.value = others
  }
  saving = undefined
}

/**
 * The quantities in the cart that the customer has chosen, on goods cards or in the cart itself, and that the shop doesn't have
 * yet; 0 deletes a row. Every tap counts: what he changes while one is being sent goes out afterwards, and of each row only the
 * last number. A screen may be gone and back before the shop has answered.
 */
export const unsaved = {
  numOf: (row: Row) => changes.value.find((change) => isSameRow(change.row, row))?.num,
  /** The goods in the cart as he has chosen them. */
  applyTo(cart: readonly CartEntry[]): CartEntry[] {
    const isNew = ({ row }: Change) => !cart.some((there) => isSameRow(there, row))
    const added = changes.value.filter(isNew).map(({ row }) => ({ sku_id: 0, ...row, num: 0 }))
    return [...cart, ...added].map((row) => ({ ...row, num: unsaved.numOf(row) ?? row.num }))
  },
  /** Several rows change together, with one request. */
  change(rows: readonly Row[], num: number, save: Change['save']) {
    const others = changes.value.filter((change) => !rows.some((row) => isSameRow(change.row, row)))
    changes.value = [...others, ...rows.map((row) => ({ row, num, save }))]
    saving ??= saveAll()
  },
  isUnderWay: () => changes.value.length > 0,
  /**
   * Waits for them. Resolves with whether the shop has taken all that was still under way. Whatever else counts on the cart,
   * or puts something into it, asks this first.
   */
  async saved() {
    const login = currentLogin()
    const before = failures
    await saving
    return failures === before && login === currentLogin()
  },
}
