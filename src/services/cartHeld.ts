import { ref, shallowRef, watch } from 'vue'
import type { asSent } from '@/platform/json'
import { newestOnly } from '@/platform/newest'
import { startRetries } from '@/platform/retries'
import { cartCount, cartLists, cartRows, type CartEntry } from './cartContract'
import type { Reply } from './endpoint'
import { inquire, request } from './request'
import { currentCustomer, isLoggedIn } from './session'

/** Names a row of the cart. Goods that the cart doesn't hold yet have no `cart_id`, packages no `sku_id`. */
export interface CartRow {
  cart_id: number
  sku_id?: number
  bl_id?: number
}

/** Whether two rows have the same goods, or the same package. Goods may have the `bl_id` of a package that contains them. */
export const isAlike = (one: CartRow, other: CartRow) =>
  one.sku_id ? one.sku_id === other.sku_id : !other.sku_id && one.bl_id === other.bl_id

/**
 * Finds a row in a list: by its `cart_id`, or by its goods, which have a new row if they have left the cart elsewhere and come
 * back.
 */
export const rowIn = <Row extends CartRow>(list: readonly Row[], row: CartRow) =>
  list.find(({ cart_id }) => cart_id && cart_id === row.cart_id) ?? list.find((other) => isAlike(other, row))

export interface Answer {
  code: number
  message: string
  data?: typeof asSent
}

export const cartNumber = ref(0)
/** The rows that the shop has in the cart. Packages are only among them once the whole cart has been loaded. */
export const cartList = shallowRef<readonly CartEntry[]>([])
/** While this is false, an empty `cartList` doesn't mean that the cart is empty. */
let isKnown = false

// Forgets the cart at once, before anything is sent for the next user.
watch(
  currentCustomer,
  () => {
    cartList.value = []
    isKnown = false
  },
  { flush: 'sync' },
)

/** Sorts the rows, so that only a new row or number is a change. */
export function keep(rows: readonly CartEntry[]) {
  const sorted = [...rows].sort((one, other) => one.cart_id - other.cart_id)
  if (JSON.stringify(sorted) !== JSON.stringify(cartList.value)) cartList.value = sorted
}

/** Takes over rows of the shop's cart. Unless `isAll`, they are only a part of it, such as after a search. */
export function learn(shown: readonly (CartRow & { num: number })[], isAll: boolean) {
  const rows = shown.map(({ cart_id, sku_id = 0, bl_id, num }) =>
    sku_id ? { cart_id, sku_id, num } : { cart_id, sku_id, bl_id, num },
  )
  const isShown = (row: CartEntry) => rows.some(({ cart_id }) => cart_id === row.cart_id)
  keep(isAll ? rows : [...cartList.value.filter((row) => !isShown(row)), ...rows])
  isKnown ||= isAll
}

/**
 * For questions about the goods in the cart. The shop may refuse them while the cart is empty, but also for other reasons. So
 * after a refusal, `find` takes the answer from all rows of the cart.
 */
export async function askCart<Data>(
  question: Promise<Reply<Data>>,
  find: (rows: NonNullable<typeof cartRows.data>) => Data,
): Promise<Reply<Data>> {
  const reply = await question
  if (!reply.answered || reply.code >= 0) return reply
  const { data, ...whole } = await inquire(cartRows, { keywords: '' })
  return { ...whole, data: find(data) }
}

export const beginCount = newestOnly()
const beginList = newestOnly()
/** Both requests are light enough to be sent whenever the connection returns. */
const countRetries = startRetries(() => void getCartNumber())
const listRetries = startRetries(() => void getCartList())
/** Resolves with the newest answer about the rows of the cart. */
let listed: Promise<Answer>

export async function getCartNumber() {
  const isNewest = beginCount()
  if (!isLoggedIn()) {
    cartNumber.value = 0
    return
  }
  const { code, data, answered } = await inquire(cartCount)
  if (!isNewest()) return
  if (answered) countRetries.answered()
  else countRetries.lost()
  if (code >= 0) cartNumber.value = data
}

/** If a newer call overtakes this one, both resolve with the newer answer. */
export function getCartList() {
  const list = async (): Promise<Answer> => {
    const user = currentCustomer()
    const isNewest = beginList()
    if (!isLoggedIn()) {
      keep([])
      return { code: -1, message: '' }
    }
    const { code, message, data, answered } = await askCart(inquire(cartLists), (rows) => rows)
    if (user !== currentCustomer()) return { code, message }
    if (!isNewest()) return listed
    if (answered) listRetries.answered()
    else listRetries.lost()
    isKnown = code >= 0
    if (isKnown) learn([...data, ...cartList.value.filter(({ sku_id }) => !sku_id)], true)
    return { code, message }
  }
  return (listed = list())
}

/** Loads all rows of the cart, including packages. */
export async function getWholeCart(): Promise<Answer> {
  const { code, message, data, bundling } = await request(cartRows, { keywords: '' })
  if (code >= 0) learn([...data, ...bundling], true)
  return { code, message }
}

/** Loads the cart again when it may have changed. */
export const updateCart = () => Promise.all([getCartNumber(), getCartList()])

/** Makes sure that the app knows what the cart holds. */
export const findCart = async () => (isKnown ? { code: 0, message: '' } : getCartList())

export const heldRow = (row: CartRow) => rowIn(cartList.value, row)
