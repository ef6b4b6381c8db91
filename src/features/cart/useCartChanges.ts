/*
 * Changes to cart rows all go through one function here, and a deletion is a change to the number
 * 0. Deleting asks the customer first. If the shop refuses a number, the cart page is loaded
 * again.
 */
import { showModal, showToast } from '@/platform/dialogs'
import { cart } from '@/services/cart'
import { useAction } from '@/ui/form/useAction'
import type { CartBundle, CartLine } from './contract'
import type { CartPage } from './useCartPage'

type Row = CartLine | CartBundle

/** What the customer can change in the cart. */
export function useCartChanges({ load, invalidGoods }: Pick<CartPage, 'load' | 'invalidGoods'>) {
  async function setNum(rows: readonly [Row, ...Row[]], num: number) {
    const answer = await cart.setNum(rows, num)
    // The shop knows something that the screen doesn't, such as the stock.
    if (answer && answer.code < 0) void load.load()
  }

  // Without a first row there is neither a question nor a change, so clearing an empty list does
  // nothing.
  const { run: deleteRows } = useAction(async (verb: string, [first, ...others]: readonly Row[]) => {
    const isAgreed = first && (await showModal({ title: '提示', content: `确定要${verb}这些商品吗？` }))
    if (isAgreed) void setNum([first, ...others], 0)
  })

  return {
    cartNumChange: (row: Row, num: number) => setNum([row], num),
    deleteCart: (rows: readonly Row[]) =>
      rows.length ? deleteRows('删除', rows) : showToast({ title: '请选择要删除的商品' }),
    clearInvalidGoods: () => deleteRows('清空', invalidGoods.value),
  }
}
