import { reactive, ref } from 'vue'
import { cart } from '@/services/cart'
import { addToCart, cartGoodsNum } from '@/services/cartContract'
import { askCart } from '@/services/cartHeld'
import { inquire, request } from '@/services/request'
import { addOnce, onePer } from '@/services/sendOnce'
import type { Choice } from './modes'

/** What the customer reads when the cart turns out to hold such goods already. Nothing has been added then. */
export const inCartText = (num: number, unit = '件') => `购物车中已有${num}${unit}，本次未加入，请核对数量`

/**
 * Puts goods into the cart, which may hold some of them already. All screens with the same goods share one adder, so that an
 * addition that may have arrived isn't sent again from a different screen.
 */
export const cartAdder = onePer((goods_id: number) => {
  const num = ref<number>()
  /** Counts how often the customer has begun to choose. */
  let visit = 0

  /**
   * A customer who begins again may have seen the cart, and want more. If the last addition turns out to have arrived, the
   * customer has to read that before more is added.
   */
  function begin() {
    visit++
    num.value = undefined
  }

  async function count() {
    num.value = undefined
    // If an earlier change has failed, the customer has already read why.
    if (!(await cart.saved())) return { code: -1, message: '', data: 0 }
    const reply = await askCart(inquire(cartGoodsNum, { goods_id }), (rows) =>
      rows.reduce((sum, row) => (row.goods_id === goods_id ? sum + row.num : sum), 0),
    )
    if (reply.code >= 0) num.value = reply.data
    return reply
  }

  const addChoice = addOnce(({ choice }: { choice: Choice; visit: number }) => request(addToCart, choice), {
    ask: count,
    known: () => num.value,
    isDone: (now, before, { choice }) => now === before + choice.num,
    tell: (now) => inCartText(now),
  })

  return reactive({
    /** How many of the goods are in the cart; absent while that is unknown. */
    num,
    begin,
    count,
    add: (choice: Choice) => addChoice({ choice, visit }),
  })
})
