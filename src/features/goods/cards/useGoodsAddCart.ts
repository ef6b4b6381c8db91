import { inject } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import { openLoginAuth } from '@/features/qualifications/openLoginAuth'
import { useStillHere } from '@/platform/screens'
import { refreshCurrentPage } from '@/services/navigation'
import { entryRoute } from '@/services/routeTable'
import { isLoggedIn } from '@/services/session'
import { reloadRows } from '@/ui/lists/reloadRows'
import { openPopup } from '@/ui/popups/openPopup'
import type { GoodsSku } from '../contract'

/** The popup of a goods card. */
export function useGoodsAddCart() {
  const ifStillHere = useStillHere()
  const refresh = inject(reloadRows, () => ifStillHere(refreshCurrentPage, 1000), false)

  /**
   * Lets the customer put goods into the cart, or change how many of them are in it. Visitors log in first, and customers
   * who lack papers are asked for them. `refuse` is given if the customer may not buy at all, and says why.
   */
  async function open(goods: GoodsSku, refuse?: () => void) {
    const { sale_control } = goods
    if (!isLoggedIn()) return void openLogin(entryRoute)
    if (sale_control?.popup_type) return void openLoginAuth(sale_control)
    if (refuse) return refuse()
    const isSoldOut = await openPopup(() => import('./goods-add-cart.vue'), { goods })
    if (isSoldOut) refresh()
  }

  return { open }
}
