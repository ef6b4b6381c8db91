import { ref } from 'vue'
import { addToCart, cartGoodsNum } from '@/services/cart'
import { request } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { unsaved } from '@/services/unsaved'
import type { Choice, SkuGoods } from './modes'

/** Puts goods into the cart, where there may be some of them already. */
export function useJoinCart(goods: () => SkuGoods) {
  /** How many of the goods are in the cart; absent while nobody knows. */
  const cartNumber = ref<number>()

  async function countInCart() {
    cartNumber.value = undefined
    // What has failed was told.
    if (!(await unsaved.saved())) return { code: -1, message: '', data: 0 }
    const reply = await request(cartGoodsNum, { goods_id: goods().goods_id })
    if (reply.code >= 0) cartNumber.value = reply.data
    return reply
  }

  /** What was sent to the cart last, and how many of the goods it holds with that. */
  let sent = { sku_id: 0, num: 0, total: 0 }
  const add = sendOnce(
    (choice: Choice) => {
      sent = { ...choice, total: (cartNumber.value ?? 0) + choice.num }
      return request(addToCart, choice)
    },
    {
      ask: countInCart,
      isDone: (total, { sku_id, num }) => total === sent.total && sku_id === sent.sku_id && num === sent.num,
    },
  )

  return { cartNumber, countInCart, add }
}
