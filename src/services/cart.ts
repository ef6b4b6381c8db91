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
/** Ends with the newest of them. */
let sent: Promise<unknown> = Promise.resolve()
/** Counts those that the shop hasn't taken. The customer was told of each. */
let failures = 0
/**
 * The `cart_id` of each row that he has deleted here, so that he can add its goods anew. One that has left the cart elsewhere, such
 * as with a colleague's order, is refused by the shop.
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
  // The shop is told the package, not its row: it would put one that a colleague has ordered into the cart again.
  const known = await (hasPackage && num ? getWholeCart() : findCart())
  const lines = rows.flatMap((each) => heldRow(each) ?? [])
  const [line] = lines
  const isGoneAlready = !num && !line
  if (known.code < 0 || isGoneAlready) return known
  const isPackageGone = hasPackage && row.cart_id && !line
  if (isPackageGone) return { code: -1, message: '该套餐已不在购物车中' }
  const reply = await send(change)
  // The next user has a cart of his own.
  if (!reply.answered && !reply.lost) return reply

  const isTaken = isDone(reply) || (hasPackage && reply.code >= 0)
  if (isTaken) {
    const cart_id = line?.cart_id ?? (Number(reply.data) || row.cart_id)
    if (num) learn([{ ...row, cart_id, num }], false)
    else keep(cartList.value.filter((held) => !lines.some((gone) => gone.cart_id === held.cart_id)))
    return reply
  }
  // The next change is counted from what the cart holds. That also tells whether one without an answer has arrived.
  const { code } = await (hasPackage ? getWholeCart() : getCartList())
  const isRefused = reply.answered && reply.code < 0
  const isHeld = code >= 0 && rows.every((each) => (heldRow(each)?.num ?? 0) === num)
  if (isHeld && !isRefused) return { code, message: '' }
  // Goods that have left the cart and come into it again have another row by now.
  const held = heldRow(row)
  const hasNewRow = line && held && line.cart_id !== held.cart_id
  if (code >= 0 && num && hasNewRow) return save(change)
  return { code: -1, message: reasonOf(reply), data: reply.data }
}

/** Sends a change when its turn has come. Resolves with nothing when newer ones, or the next user, have taken its place. */
async function take(change: Change) {
  const isWanted = () => chosen.value.some((row) => row.change === change)
  const answer = isWanted() ? await save(change) : undefined
  if (!answer || !isWanted()) return undefined
  chosen.value = chosen.value.filter((row) => row.change !== change)
  if (toastIfFailed(answer)) {
    failures++
    void getCartNumber()
  } else {
    // What is only sold together with it has changed, too.
    void updateCart()
  }
  return answer
}

// What still waits was meant for the former user's cart, or at the prices of the former customer. At once, before the next
// change is sent.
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

/** The rows with the numbers that the customer has chosen; 0 where he has deleted one. */
const rows = computed(() => {
  const nums = new Map(chosen.value.map((row) => [heldRow(row), row.num]))
  return [
    ...cartList.value.map((row) => ({ ...row, num: nums.get(row) ?? row.num })),
    ...chosen.value.filter((row) => !heldRow(row)),
  ]
})

/**
 * The customer's cart, for the whole app. What he chooses shows at once, wherever he does it. It goes out one by one, of each row
 * only the last number, and is taken back when the shop refuses.
 */
export const cart = reactive({
  /** What the shop counts. */
  cartNumber,
  cartList,
  rows,
  /** How many of a row there are. Without a `cart_id`, all rows with the goods count. */
  numOf: (row: CartRow) =>
    row.cart_id
      ? (rowIn(rows.value, row)?.num ?? 0)
      : rows.value.filter((other) => isAlike(other, row)).reduce((sum, { num }) => sum + num, 0),
  /**
   * Gives rows another number, 0 deletes them. Resolves with the shop's answer, after a refusal with a `code` below 0 and the
   * customer told; with nothing when that doesn't count any more.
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
   * Waits for what is on its way. Resolves with whether the shop has taken all of it; the customer was told if not. Whatever else
   * counts on the cart, or puts something into it, asks this first.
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
  updateCart,
})
