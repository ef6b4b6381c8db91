import { ref } from 'vue'
import { cart } from '@/services/cart'
import { addToCart, cartGoodsNum } from '@/services/cartContract'
import { request } from '@/services/request'
import { addOnce } from '@/services/sendOnce'
import type { Choice, SkuGoods } from './modes'

/** Puts goods into the cart, where there may be some of them already. */
export function useJoinCart(goods: () => SkuGoods) {
  /** How many of the goods are in the cart; absent while nobody knows. */
  const cartNumber = ref<number>()

  async function countInCart() {
    cartNumber.value = undefined
    // What has failed was told.
    if (!(await cart.saved())) return { code: -1, message: '', data: 0 }
    const reply = await request(cartGoodsNum, { goods_id: goods().goods_id })
    if (reply.code >= 0) cartNumber.value = reply.data
    return reply
  }

  const add = addOnce((choice: Choice) => request(addToCart, choice), {
    ask: countInCart,
    known: () => cartNumber.value,
    isDone: (now, before, { num }) => now === before + num,
    tell: (now) => `购物车中已有${now}${goods().unit || '件'}`,
  })

  return { cartNumber, countInCart, add }
}
