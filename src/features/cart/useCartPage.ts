import { computed, shallowRef, toRaw, watch } from 'vue'
import { isOnTop, useScreen } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import type { CartEntry } from '@/services/cart'
import { request } from '@/services/request'
import { unsaved } from '@/services/unsaved'
import { useSearchWords } from '@/ui/lists/useSearchWords'
import { useLoad } from '@/ui/states/useLoad'
import { handleCartData, withQuantities } from './cartRows'
import { cartGoodsLists, type CartBundle, type CartLine } from './contract'

interface CartPageOptions {
  /** The customer whose cart a salesman looks at. */
  member_id?: string
  /** Called with every good answer. */
  loaded?: () => void
}

interface Held {
  lines: CartLine[]
  packages: CartBundle[]
}

/** The cart as its screens show it, loaded whenever they show. */
export function useCartPage({ member_id, loaded }: CartPageOptions = {}) {
  const { keyword, searched, search } = useSearchWords(() => {
    // What was found for other words must not stay, also when this fails.
    load.data = undefined
    void load.load()
  })
  const app = useAppState()
  const screen = useScreen()
  /** What the rest of the app has learnt from here. */
  let told: CartEntry[] = []
  /** What the shop has in the cart. Stays while a search is under way. */
  const held = shallowRef<Held>({ lines: [], packages: [] })
  /** How many of each row the customer has last seen or chosen here, by `cart_id`. */
  const seen = new Map<number, number>()

  const load = useLoad(
    async () => {
      const fields = { keywords: searched.value, ...(member_id && { member_id }) }
      const { data: lines, bundling: packages, ...reply } = await request(cartGoodsLists, fields)
      return { ...reply, data: { lines, packages } }
    },
    {
      loaded({ data }) {
        held.value = load.data ?? data
        if (!member_id && !searched.value) {
          told = data.lines.map(({ cart_id, sku_id, num }) => ({ cart_id, sku_id, num }))
          app.cartList = told
        }
        loaded?.()
      },
    },
  )

  // Goods cards, also those below the cart, change it as well. Their numbers show at once, before the rest is loaded.
  if (!member_id) {
    watch(
      () => app.cartList,
      (rows) => {
        if (toRaw(rows) === told) return
        const nums = new Map(rows.map(({ cart_id, num }) => [cart_id, num]))
        const { lines, packages } = held.value
        const isComplete = searched.value !== '' || rows.length === lines.length
        const isShown = isComplete && lines.every(({ cart_id, num }) => nums.get(cart_id) === num)
        if (!isShown)
          held.value = { lines: withQuantities(lines, ({ cart_id }) => nums.get(cart_id) ?? 0), packages }
        // Whoever comes back to the cart loads it anyway.
        if (load.busy || (!isShown && isOnTop(screen))) void load.load()
      },
      // Before what was chosen counts as saved.
      { flush: 'sync' },
    )
  }

  const numOf = member_id ? () => undefined : unsaved.numOf
  const lines = computed(() => handleCartData(withQuantities(held.value.lines, numOf)))
  const cartData = computed(() => lines.value.cartData)
  const invalidGoods = computed(() => lines.value.invalidGoods)
  const bundling = computed(() => withQuantities(held.value.packages, numOf))

  const hasData = computed(
    () => cartData.value.length + invalidGoods.value.length + bundling.value.length > 0,
  )

  return { load, keyword, searched, search, held, seen, cartData, invalidGoods, bundling, hasData }
}

export type CartPage = ReturnType<typeof useCartPage>
