import { openLogin } from '@/features/account/openLogin'
import { openLoginAuth } from '@/features/qualifications/openLoginAuth'
import { useAppState } from '@/services/appState'
import { entryRoute } from '@/services/routeTable'
import { openPopup } from '@/ui/popups/openPopup'
import type { GoodsSku } from '../contract'

/** What goods cards need around them: the cart, its popup and the prompts. */
export const cartProvide = {
  getCartList: () => useAppState().cartList,
  updateCartList: () => void useAppState().getCartList(),
  getGoodsAddCartRef: () => ({
    /** Lets the customer put goods into the cart, or change how many of them are in it. */
    open: (goods: GoodsSku) => openPopup(() => import('./goods-add-cart.vue'), { goods }),
  }),
  openLoginPopupProvide: () => void openLogin(entryRoute),
  openLoginAuthPopupProvide: openLoginAuth,
}
