import { provide } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import { cartProvideKey } from '@/features/goods/cartProvide'
import { openLoginAuth } from '@/features/qualifications/openLoginAuth'
import { onShow } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { entryRoute } from '@/services/routeTable'

/** For a screen with goods cards, which find the cart and the prompts through it. */
export function useCartProvide() {
  const app = useAppState()

  provide(cartProvideKey, {
    getCartList: () => app.cartList,
    // Comes with the add-to-cart popup.
    getGoodsAddCartRef: () => undefined,
    updateCartList: () => void app.getCartList(),
    openLoginPopupProvide: () => void openLogin(entryRoute),
    openLoginAuthPopupProvide: (saleControl) => void openLoginAuth(saleControl),
  })

  onShow(() => {
    void app.getCartList()
    void app.getCartNumber()
  })
}
