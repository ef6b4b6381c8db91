import { computed, shallowRef } from 'vue'
import { request } from '@/services/request'
import { useUnsaved } from '@/services/unsaved'
import { useSearchWords } from '@/ui/lists/useSearchWords'
import { useLoad } from '@/ui/states/useLoad'
import { handleCartData, withQuantities } from './cartRows'
import { cartGoodsLists, type CartBundle, type CartLine } from './contract'

interface CartPageOptions {
  /** The customer whose cart a salesman looks at. */
  member_id?: string
  /** Called with all lines of every good answer. */
  loaded?: (lines: CartLine[]) => void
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
  /** What the shop has in the cart. Stays while a search is under way. */
  const held = shallowRef<Held>({ lines: [], packages: [] })
  const unsaved = useUnsaved()

  const load = useLoad(
    async () => {
      const fields = { keywords: searched.value, ...(member_id && { member_id }) }
      const { data: lines, bundling: packages, ...reply } = await request(cartGoodsLists, fields)
      return { ...reply, data: { lines, packages } }
    },
    {
      loaded({ data }) {
        held.value = load.data ?? data
        loaded?.(data.lines)
      },
    },
  )

  const lines = computed(() => handleCartData(withQuantities(held.value.lines, unsaved.numOf)))
  const cartData = computed(() => lines.value.cartData)
  const invalidGoods = computed(() => lines.value.invalidGoods)
  const bundling = computed(() => withQuantities(held.value.packages, unsaved.numOf))

  const hasData = computed(
    () => cartData.value.length + invalidGoods.value.length + bundling.value.length > 0,
  )

  return { load, keyword, searched, search, held, unsaved, cartData, invalidGoods, bundling, hasData }
}

export type CartPage = ReturnType<typeof useCartPage>
