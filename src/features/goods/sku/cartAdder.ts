import { reactive, ref } from 'vue'
import { cart } from '@/services/cart'
import { addToCart, cartGoodsNum } from '@/services/cartContract'
import { request } from '@/services/request'
import { addOnce, onePer } from '@/services/sendOnce'
import type { Choice } from './modes'

/** What a customer is told who would add to goods of which he doesn't know that the cart has them. */
export const alreadyInCart = (num: number, unit = '件') => `购物车中已有${num}${unit}，本次未加入，请核对数量`

/**
 * Puts goods into the cart, where there may be some of them already. Each screen that shows them asks the same one, so that nobody
 * adds again what may have arrived.
 */
export const cartAdder = onePer((goods_id: number) => {
  const num = ref<number>()
  /** Counts how often the customer has begun to choose. */
  let visit = 0

  /** Who begins again may have seen his cart, and want more: what has arrived meanwhile he has to read first. */
  function begin() {
    visit++
    num.value = undefined
  }

  async function count() {
    num.value = undefined
    // What has failed was told.
    if (!(await cart.saved())) return { code: -1, message: '', data: 0 }
    const reply = await request(cartGoodsNum, { goods_id })
    if (reply.code >= 0) num.value = reply.data
    return reply
  }

  const addChoice = addOnce(({ choice }: { choice: Choice; visit: number }) => request(addToCart, choice), {
    ask: count,
    known: () => num.value,
    isDone: (now, before, { choice }) => now === before + choice.num,
    tell: (now) => alreadyInCart(now),
  })

  return reactive({
    /** How many of the goods are in the cart; absent while nobody knows. */
    num,
    begin,
    count,
    add: (choice: Choice) => addChoice({ choice, visit }),
  })
})
