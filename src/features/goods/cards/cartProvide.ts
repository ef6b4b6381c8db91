import { openLogin } from '@/features/account/openLogin'
import { openLoginAuth } from '@/features/qualifications/openLoginAuth'
import { useAppState } from '@/services/appState'
import { entryRoute } from '@/services/routeTable'

/** What goods cards need around them: the cart and the prompts. */
export const cartProvide = {
  getCartList: () => useAppState().cartList,
  updateCartList: () => void useAppState().getCartList(),
  openLoginPopupProvide: () => void openLogin(entryRoute),
  openLoginAuthPopupProvide: openLoginAuth,
}
