import { computed, onDeactivated, ref, shallowRef, watch } from 'vue'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { handleCartData, isPriced, toChoice, type BundleRow, type CartRow } from './cartRows'
import { cartGoodsLists, type CartLine } from './contract'

interface CartPageOptions {
  /** The customer whose cart a salesman looks at. */
  member_id?: string
  /** Called with all lines of every good answer. */
  loaded?: (lines: CartLine[]) => void
}

/** The cart as its screens show it, loaded whenever they show. */
export function useCartPage({ member_id, loaded }: CartPageOptions = {}) {
  const keyword = ref('')
  const cartData = shallowRef<CartRow[]>([])
  const invalidGoods = shallowRef<CartLine[]>([])
  const bundling = shallowRef<BundleRow[]>([])

  /** What the customer has unticked since he came to the screen, also while a search hides it. */
  const unticked = new Set<number>()
  function rememberTicks() {
    for (const { cart_id, checked } of [...cartData.value, ...bundling.value]) {
      if (checked) unticked.delete(cart_id)
      else unticked.add(cart_id)
    }
  }

  const load = useLoad(
    () => request(cartGoodsLists, { keywords: keyword.value.trim(), ...(member_id && { member_id }) }),
    {
      loaded({ data, bundling: packages }) {
        rememberTicks()
        const lines = handleCartData(data)
        cartData.value = lines.cartData.map((line) =>
          toChoice(line, isPriced(line) && !unticked.has(line.cart_id)),
        )
        invalidGoods.value = lines.invalidGoods
        bundling.value = packages.map((bundle) => toChoice(bundle, !unticked.has(bundle.cart_id)))
        loaded?.(data)
      },
    },
  )

  // Whoever comes back from another screen finds everything ticked.
  onDeactivated(() => {
    for (const line of cartData.value) line.checked = isPriced(line)
    for (const bundle of bundling.value) bundle.checked = true
    unticked.clear()
  })

  function search() {
    // What was found for other words must not stay, also when this fails.
    load.data = undefined
    void load.load()
  }
  watch(keyword, (text) => {
    if (!text) void load.load()
  })

  const hasData = computed(() => [cartData, invalidGoods, bundling].some(({ value }) => value.length > 0))

  return { load, keyword, search, cartData, invalidGoods, bundling, hasData }
}

export type CartPage = ReturnType<typeof useCartPage>
