import { inject } from 'vue'
import { useLeadOn } from '@/platform/screens'
import { refreshCurrentPage } from '@/services/navigation'
import { reloadRows } from '@/ui/lists/reloadRows'
import { openPopup } from '@/ui/popups/openPopup'
import type { GoodsSku } from '../contract'

/** The popup of a goods card. */
export function useGoodsAddCart() {
  const leadOn = useLeadOn()
  const refresh = inject(reloadRows, () => leadOn(refreshCurrentPage, 1000), false)

  /** Lets the customer put goods into the cart, or change how many of them are in it. */
  async function open(goods: GoodsSku) {
    const isSoldOut = await openPopup(() => import('./goods-add-cart.vue'), { goods })
    if (isSoldOut) refresh()
  }

  return { open }
}
