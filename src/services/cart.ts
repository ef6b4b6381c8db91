import { computed, reactive, shallowRef, watch } from 'vue'
import {
  addToCart,
  deleteCartLines,
  editBundling,
  editCartLine,
  isDone,
  type CartEntry,
} from './cartContract'
import {
  beginCount,
  cartList,
  cartNumber,
  findCart,
  getCartList,
  getCartNumber,
  getWholeCart,
  heldRow,
  isAlike,
  keep,
  learn,
  rowIn,
  updateCart,
  type Answer,
  type CartRow,
} from './cartHeld'
import { reasonOf, request, toastIfFailed } from './request'
import { currentCustomer } from './session'

interface Change {
  rows: readonly [CartRow, ...CartRow[]]
  num: number
}

/** What the customer has chosen, and the shop doesn't have yet. Rows that change together share their `change`. */
const chosen = shallowRef<readonly (CartEntry & { change: Change })[]>([])
/** Resolves when the newest change has been answered or replaced. */
let sent: Promise<unknown> = Promise.resolve()
/** Counts the changes that the shop hasn't accepted. The customer was told of each. */
let failures = 0
/**
 * The `cart_id` of each row that the customer has deleted here. Its goods can then be added anew. If a row has left the cart for
 * a different reason, such as a colleague's order, the app still tries to edit it, which the shop refuses.
 */
const deleted = new Set<number>()

function send({ rows, num }: Change) {
  const [row] = rows
  const { sku_id = 0, bl_id = 0 } = row
  if (!sku_id && rows.length === 1) return request(editBundling, { id: bl_id, num })
  const ids = rows.flatMap((each) => heldRow(each)?.cart_id ?? [])
  if (!num) {
    for (const id of ids) deleted.add(id)
    return request(deleteCartLines, { cart_id: ids.join() })
  }
  const [cart_id = deleted.has(row.cart_id) ? 0 : row.cart_id] = ids
  return cart_id
    ? request(editCartLine, { actionType: 'edit', cart_id, sku_id, num })
    : request(addToCart, { actionType: 'add', sku_id, num })
}

async function save(change: Change): Promise<Answer> {
  const { rows, num } = change
  const [row] = rows
  const hasPackage = rows.some(({ sku_id }) => !sku_id)
  // A package is changed by its `bl_id`, not its row. If a colleague has ordered it meanwhile, the shop would put it into the
  // cart again. So this first finds out whether it is still there.
  const known = await (hasPackage && num ? getWholeCart() : findCart())
  const lines = rows.flatMap((each) => heldRow(each) ?? [])
  const [line] = lines
  const isGoneAlready = !num && !line
  if (known.code < 0 || isGoneAlready) return known
  const isPackageGone = hasPackage && row.cart_id && !line
  if (isPackageGone) return { code: -1, message: '该套餐已不在购物车中' }
  const reply = await send(change)
  // The login or the customer has changed, so the cart is a different one.
  if (!reply.answered && !reply.lost) return reply

  const isTaken = isDone(reply) || (hasPackage && reply.code >= 0)
  if (isTaken) {
    const cart_id = line?.cart_id ?? (Number(reply.data) || row.cart_id)
    if (num) learn([{ ...row, cart_id, num }], false)
    else keep(cartList.value.filter((held) => !lines.some((gone) => gone.cart_id === held.cart_id)))
    return reply
  }
  // The next change has to start from what the cart holds. The cart also shows whether a lost change has arrived.
  const { code } = await (hasPackage ? getWholeCart() : getCartList())
  const isRefused = reply.answered && reply.code < 0
  const isHeld = code >= 0 && rows.every((each) => (heldRow(each)?.num ?? 0) === num)
  if (isHeld && !isRefused) return { code, message: '' }
  // Goods that have left the cart and come back have a new row by now.
  const held = heldRow(row)
  const hasNewRow = line && held && line.cart_id !== held.cart_id
  if (code >= 0 && num && hasNewRow) return save(change)
  return { code: -1, message: reasonOf(reply), data: reply.data }
}

/** Sends a change when its turn comes. Resolves with nothing if a newer one or a new `currentCustomer` has made it obsolete. */
async function take(change: Change) {
  const isWanted = () => chosen.value.some((row) => row.change === change)
  const answer = isWanted() ? await save(change) : undefined
  if (!answer || !isWanted()) return undefined
  chosen.value = chosen.value.filter((row) => row.change !== change)
  if (toastIfFailed(answer)) {
    failures++
    void getCartNumber()
  } else {
    // Goods that are only sold together with these have changed, too.
    void updateCart()
  }
  return answer
}

// Changes that still wait were meant for the former user's cart, or at the former customer's prices. They are dropped at once,
// before the next one is sent.
watch(
  currentCustomer,
  () => {
    chosen.value = []
    sent = Promise.resolve()
  },
  { flush: 'sync' },
)

function isSameRow(one: CartRow, other: CartRow) {
  const held = heldRow(one)
  return held ? held === heldRow(other) : isAlike(one, other)
}

/** The rows with the numbers that the customer has chosen; 0 for a deleted row. */
const rows = computed(() => {
  const nums = new Map(chosen.value.map((row) => [heldRow(row), row.num]))
  return [
    ...cartList.value.map((row) => ({ ...row, num: nums.get(row) ?? row.num })),
    ...chosen.value.filter((row) => !heldRow(row)),
  ]
})

/**
 * The customer's cart, for the whole app. A change shows at once, on every screen. Changes are sent one after the other, and only
 * the last number of each row. A change that the shop refuses is taken back.
 */
export const cart = reactive({
  /** The number at the cart's icon, as the shop counts it. */
  cartNumber,
  cartList,
  rows,
  /** The number of a row. Without a `cart_id`, the sum of all rows with its goods. */
  numOf: (row: CartRow) =>
    row.cart_id
      ? (rowIn(rows.value, row)?.num ?? 0)
      : rows.value.filter((other) => isAlike(other, row)).reduce((sum, { num }) => sum + num, 0),
  /**
   * Gives rows a new number; 0 deletes them. Resolves with the shop's answer. If the shop has refused the change or it got lost,
   * the `code` is below 0, and the customer has been told. Resolves with nothing if a newer change or a new `currentCustomer` has
   * made this one obsolete.
   */
  setNum(changed: Change['rows'], num: number) {
    const change = { rows: changed, num }
    const others = chosen.value.filter((row) => !changed.some((other) => isSameRow(other, row)))
    const mine = changed.map(({ cart_id, sku_id = 0, bl_id }) => ({ cart_id, sku_id, bl_id, num, change }))
    chosen.value = [...others, ...mine]
    const answer = sent.then(() => take(change))
    sent = answer
    return answer
  },
  isSaving: computed(() => chosen.value.length > 0),
  /**
   * Waits until all changes are done. Resolves with false if one was refused or got lost, which the customer was told, or if
   * `currentCustomer` has changed. Call it before anything that relies on the cart or puts something into it.
   */
  async saved() {
    const user = currentCustomer()
    const before = failures
    do await sent
    while (chosen.value.length && user === currentCustomer())
    return failures === before && user === currentCustomer()
  },
  findCart,
  learn,
  beginCount,
  getCartNumber,
  getCartList,
  updateCart,
})
