import { openPopup } from '@/ui/popups/openPopup'
import type { GoodsSku } from '../contract'

/** Lets the customer put goods into the cart, or change how many of them are in it. */
export const openGoodsAddCart = (goods: GoodsSku) =>
  openPopup(() => import('./goods-add-cart.vue'), { goods })
