import { ref, shallowRef, watch } from 'vue'
import type { asSent } from '@/platform/json'
import { newestOnly } from '@/platform/newest'
import { startRetries } from '@/platform/retries'
import { cartCount, cartLists, cartRows, type CartEntry } from './cartContract'
import { request } from './request'
import { currentLogin, isLoggedIn } from './session'

/** Names a row of the cart. Goods that the cart doesn't hold yet have no `cart_id`, packages no `sku_id`. */
export interface CartRow {
  cart_id: number
  sku_id?: number
  bl_id?: number
}

export const isSameRow = (one: CartRow, other: CartRow) =>
  one.cart_id && other.cart_id ? one.cart_id === other.cart_id : one.sku_id === other.sku_id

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
  currentLogin,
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
  const rows = shown.map(({ cart_id, sku_id = 0, num }) => ({ cart_id, sku_id, num }))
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
  const { code, data, answered } = await request(cartCount)
  if (!isNewest()) return
  if (answered) countRetries.answered()
  else countRetries.lost()
  if (code >= 0) cartNumber.value = data
}

/** Who is overtaken gets the newest answer. */
export function getCartList() {
  const list = async (): Promise<Answer> => {
    const login = currentLogin()
    const isNewest = beginList()
    if (!isLoggedIn()) {
      keep([])
      return { code: -1, message: '' }
    }
    const { code, message, data, answered } = await request(cartLists)
    if (login !== currentLogin()) return { code, message }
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

export const heldRow = (row: CartRow) => cartList.value.find((held) => isSameRow(held, row))
