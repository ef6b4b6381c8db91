import { type InjectionKey } from 'vue'
import type { CartRow } from '@/services/cart'
import type { GoodsSku, SaleControlRight } from './contract'

/** What a screen provides for the goods cards inside it. */
export interface CartProvide {
  getCartList: () => CartRow[]
  /** The add-to-cart popup. */
  getGoodsAddCartRef: () => { open: (goods: GoodsSku) => void } | undefined
  updateCartList: () => void
  openLoginPopupProvide: () => void
  openLoginAuthPopupProvide: (saleControl: SaleControlRight) => void
}

export const cartProvideKey: InjectionKey<CartProvide> = Symbol('cartProvide')
