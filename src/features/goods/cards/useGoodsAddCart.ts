import { inject } from 'vue'
import { afterPause, useScreen } from '@/platform/screens'
import { refreshCurrentPage } from '@/services/navigation'
import { reloadRows } from '@/ui/lists/reloadRows'
import { openPopup } from '@/ui/popups/openPopup'
import type { GoodsSku } from '../contract'

/** The popup of a goods card. */
export function useGoodsAddCart() {
  const screen = useScreen()
  const refresh = inject(reloadRows, () => afterPause(1000, refreshCurrentPage, screen), false)

  /** Lets the customer put goods into the cart, or change how many of them are in it. */
  async function open(goods: GoodsSku) {
    const isSoldOut = await openPopup(() => import('./goods-add-cart.vue'), { goods })
    if (isSoldOut) refresh()
  }

  return { open }
}
