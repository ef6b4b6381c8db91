import { computed, shallowRef, watch } from 'vue'
import { isOnTop, useScreen } from '@/platform/screens'
import { cart } from '@/services/cart'
import { request } from '@/services/request'
import { useSearchWords } from '@/ui/lists/useSearchWords'
import { useLoad } from '@/ui/states/useLoad'
import { handleCartData } from './cartRows'
import { cartGoodsLists, type CartBundle, type CartLine } from './contract'

interface Held {
  lines: readonly CartLine[]
  packages: readonly CartBundle[]
}

/** The cart as its screens show it, loaded whenever they show. With a `member_id` it is the cart of a salesman's customer. */
export function useCartPage(member_id?: string) {
  const { keyword, searched, search } = useSearchWords(() => {
    // What was found for other words must not stay, even if this search fails.
    load.data = undefined
    void load.load()
  })
  const screen = useScreen()
  /** What the shop has sent last, as a new object for every answer. It stays while a search is under way. */
  const held = shallowRef<Held>({ lines: [], packages: [] })

  const load = useLoad(
    async () => {
      const fields = { keywords: searched.value, ...(member_id && { member_id }) }
      const { data: lines, bundling: packages, ...reply } = await request(cartGoodsLists, fields)
      return { ...reply, data: { lines, packages } }
    },
    {
      loaded({ data }) {
        if (!member_id) cart.learn([...data.lines, ...data.packages], !searched.value)
        held.value = { ...(load.data ?? data) }
      },
    },
  )

  // Goods cards below the cart can change it, too, and some goods bring others along.
  watch(
    () => !member_id && cart.cartList,
    (rows) => {
      // A hidden cart loads anyway when it shows again.
      if (!rows || !isOnTop(screen)) return
      const { lines, packages } = held.value
      const shown = new Set([...lines, ...packages].map(({ cart_id }) => cart_id))
      const isComplete = searched.value !== '' || rows.every(({ cart_id }) => shown.has(cart_id))
      if (load.busy || !isComplete) void load.load()
    },
  )

  /** The rows with their current numbers, without those that have left the cart. */
  const current = computed(() => {
    if (member_id) return held.value
    const nums = new Map(cart.rows.map(({ cart_id, num }) => [cart_id, num]))
    const withNum = <Row extends { cart_id: number; num: number }>(row: Row) => {
      const num = nums.get(row.cart_id)
      return num ? (num === row.num ? row : { ...row, num }) : []
    }
    return { lines: held.value.lines.flatMap(withNum), packages: held.value.packages.flatMap(withNum) }
  })
  const lines = computed(() => handleCartData(current.value.lines))
  const cartData = computed(() => lines.value.cartData)
  const invalidGoods = computed(() => lines.value.invalidGoods)
  const bundling = computed(() => current.value.packages)

  const hasData = computed(
    () => cartData.value.length + invalidGoods.value.length + bundling.value.length > 0,
  )

  return { load, keyword, searched, search, held, cartData, invalidGoods, bundling, hasData }
}

export type CartPage = ReturnType<typeof useCartPage>
