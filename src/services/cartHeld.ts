import { ref, shallowRef, watch } from 'vue'
import type { asSent } from '@/platform/json'
import { newestOnly } from '@/platform/newest'
import { startRetries } from '@/platform/retries'
import { cartCount, cartLists, cartRows, type CartEntry } from './cartContract'
import { inquire, request } from './request'
import { currentCustomer, isLoggedIn } from './session'

/** Names a row of the cart. Goods that the cart doesn't hold yet have no `cart_id`, packages no `sku_id`. */
export interface CartRow {
  cart_id: number
  sku_id?: number
  bl_id?: number
}

/** Whether they have the same goods, or package. Goods may also name a package that they are in. */
export const isAlike = (one: CartRow, other: CartRow) =>
  one.sku_id ? one.sku_id === other.sku_id : !other.sku_id && one.bl_id === other.bl_id

/**
 * The row of a list that is meant: the same one, or the one that has its goods now, when they have left the cart elsewhere and
 * come into it again.
 */
export const rowIn = <Row extends CartRow>(list: readonly Row[], row: CartRow) =>
  list.find(({ cart_id }) => cart_id && cart_id === row.cart_id) ?? list.find((other) => isAlike(other, row))

/** What the shop says. */
export interface Answer {
  code: number
  message: string
  data?: typeof asSent
}

export const cartNumber = ref(0)
/** What the shop has in the cart. Packages are only among it once a screen has shown them. */
export const cartList = shallowRef<readonly CartEntry[]>([])
/** An unknown cart isn't an empty one. */
let isKnown = false

// At once, before anything is sent for the next user.
watch(
  currentCustomer,
  () => {
    cartList.value = []
    isKnown = false
  },
  { flush: 'sync' },
)

/** In one order, so that only a new row or number is a change. */
export function keep(rows: readonly CartEntry[]) {
  const sorted = [...rows].sort((one, other) => one.cart_id - other.cart_id)
  if (JSON.stringify(sorted) !== JSON.stringify(cartList.value)) cartList.value = sorted
}

/** A screen has loaded the cart with all that belongs to it; after a search only a part. */
export function learn(shown: readonly (CartRow & { num: number })[], isAll: boolean) {
  const rows = shown.map(({ cart_id, sku_id = 0, bl_id, num }) =>
    sku_id ? { cart_id, sku_id, num } : { cart_id, sku_id, bl_id, num },
  )
  const isShown = (row: CartEntry) => rows.some(({ cart_id }) => cart_id === row.cart_id)
  keep(isAll ? rows : [...cartList.value.filter((row) => !isShown(row)), ...rows])
  isKnown ||= isAll
}

export const beginCount = newestOnly()
const beginList = newestOnly()
/** Both are light enough to be asked whenever the connection returns. */
const countRetries = startRetries(() => void getCartNumber())
const listRetries = startRetries(() => void getCartList())
/** Ends with the newest answer of what the cart holds. */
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

/** Who is overtaken gets the newest answer. */
export function getCartList() {
  const list = async (): Promise<Answer> => {
    const user = currentCustomer()
    const isNewest = beginList()
    if (!isLoggedIn()) {
      keep([])
      return { code: -1, message: '' }
    }
    const { code, message, data, answered } = await inquire(cartLists)
    if (user !== currentCustomer()) return { code, message }
    if (!isNewest()) return listed
    if (answered) listRetries.answered()
    else listRetries.lost()
    isKnown = code >= 0
    if (isKnown) keep([...data, ...cartList.value.filter(({ sku_id }) => !sku_id)])
    return { code, message }
  }
  return (listed = list())
}

/** With the packages. */
export async function getWholeCart(): Promise<Answer> {
  const { code, message, data, bundling } = await request(cartRows, { keywords: '' })
  if (code >= 0) learn([...data, ...bundling], true)
  return { code, message }
}

/** What the cart holds may have changed. */
export const updateCart = () => Promise.all([getCartNumber(), getCartList()])

/** Makes sure that the app knows what the cart holds. */
export const findCart = async () => (isKnown ? { code: 0, message: '' } : getCartList())

export const heldRow = (row: CartRow) => rowIn(cartList.value, row)
