import { computed, shallowRef } from 'vue'
import { request } from '@/services/request'
import { useSearchWords } from '@/ui/lists/useSearchWords'
import { useLoad } from '@/ui/states/useLoad'
import { handleCartData } from './cartRows'
import { cartGoodsLists, type CartBundle, type CartLine } from './contract'
import { useUnsaved } from './useUnsaved'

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

  const withUnsaved = <Row extends { cart_id: number; num: number }>(row: Row): Row => {
    const num = unsaved.numOf(row.cart_id)
    return num === undefined ? row : { ...row, num }
  }
  const lines = computed(() => handleCartData(held.value.lines))
  const cartData = computed(() => lines.value.cartData.map(withUnsaved))
  const invalidGoods = computed(() => lines.value.invalidGoods)
  const bundling = computed(() => held.value.packages.map(withUnsaved))

  const hasData = computed(() => held.value.lines.length + held.value.packages.length > 0)

  return { load, keyword, searched, search, held, unsaved, cartData, invalidGoods, bundling, hasData }
}

export type CartPage = ReturnType<typeof useCartPage>
