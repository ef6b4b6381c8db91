import { provide, useTemplateRef, type ComponentPublicInstance, type InjectionKey } from 'vue'
import type QxLoginAuth from '@/features/qualifications/qx-login-auth.vue'
import type QxLogin from '@/features/account/qx-login.vue'
import type { CartRow } from '@/services/cart'
import type { SaleControlRight } from '@/features/goods/contract'
import { onShow } from '@/platform/screens'
import { entryRoute } from '@/services/routeTable'
import { useAppState } from '@/services/appState'

/** What a screen provides for the goods cards inside it. */
export interface CartProvide {
  getCartList: () => CartRow[]
  getGoodsAddCartRef: () => ComponentPublicInstance | null
  updateCartList: () => void
  openLoginPopupProvide: () => void
  openLoginAuthPopupProvide: (saleControl: SaleControlRight) => void
}

export const cartProvideKey: InjectionKey<CartProvide> = Symbol('cartProvide')

/**
 * For a screen with goods cards. Its template needs `<qx-login ref="login" />`, `<qx-login-auth ref="loginAuth" />` and
 * the add-to-cart popup with `ref="goodsAddCartRef"`.
 */
export function useCartProvide() {
  const app = useAppState()
  const login = useTemplateRef<InstanceType<typeof QxLogin>>('login')
  const loginAuth = useTemplateRef<InstanceType<typeof QxLoginAuth>>('loginAuth')
  const goodsAddCart = useTemplateRef<ComponentPublicInstance>('goodsAddCartRef')

  provide(cartProvideKey, {
    getCartList: () => app.cartList,
    getGoodsAddCartRef: () => goodsAddCart.value,
    updateCartList: () => void app.getCartList(),
    openLoginPopupProvide: () => login.value?.open(entryRoute),
    openLoginAuthPopupProvide: (saleControl) => loginAuth.value?.open(saleControl),
  })

  onShow(() => {
    void app.getCartList()
    void app.getCartNumber()
  })
}
