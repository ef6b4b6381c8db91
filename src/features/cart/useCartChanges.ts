import { addBundling } from '@/features/goods/detailContract'
import { showModal, showToast } from '@/platform/dialogs'
import { useAppState } from '@/services/appState'
import { editCartLine } from '@/services/cart'
import type { Reply } from '@/services/endpoint'
import { refused, request } from '@/services/request'
import { unsaved } from '@/services/unsaved'
import { useAction } from '@/ui/form/useAction'
import { withQuantities } from './cartRows'
import { deleteCartLines, type CartBundle, type CartLine } from './contract'
import type { CartPage } from './useCartPage'

/** What the customer can change in his cart. `calculate` asks for the money anew, where it is shown. */
export function useCartChanges({ load, held, seen, invalidGoods }: CartPage, calculate?: () => void) {
  const app = useAppState()

  /** Gives some rows another quantity; 0 deletes them. */
  function change(rows: readonly (CartLine | CartBundle)[], num: number, send: () => Promise<Reply>) {
    const ids = rows.map(({ cart_id }) => cart_id)
    const changed = ({ cart_id }: { cart_id: number }) => (ids.includes(cart_id) ? num : undefined)
    /** Only known of goods: the list has no packages. */
    const isSaved = (row: CartLine | CartBundle) =>
      'sku_id' in row && num === (app.cartList.find(({ cart_id }) => cart_id === row.cart_id)?.num ?? 0)
    // Until the shop has taken it, the row may have either number.
    for (const id of ids) seen.set(id, Math.max(seen.get(id) ?? 0, num))
    unsaved.change(rows, num, async () => {
      const reply = await send()
      // The cart tells whether a lost change has arrived. Until it is known again, the customer sees what he has chosen, and
      // nothing else is sent.
      const hasArrived = reply.lost && (await app.findCartAgain()) && rows.every(isSaved)
      if (!hasArrived && refused(reply)) {
        // It may hold something else than is shown.
        await load.load()
        return false
      }
      for (const id of ids) seen.set(id, num)
      const { lines, packages } = held.value
      held.value = { lines: withQuantities(lines, changed), packages: withQuantities(packages, changed) }
      app.cartList = withQuantities(app.cartList, changed)
      // What is only sold together with it has changed, too.
      void app.updateCart()
      calculate?.()
      return true
    })
  }

  const cartNumChange = (line: CartLine, num: number) =>
    change([line], num, () => request(editCartLine, { cart_id: line.cart_id, num }))

  const bundleNumChange = (bundle: CartBundle, num: number) =>
    change([bundle], num, () => request(addBundling, { id: bundle.bl_id, num }))

  const deleteRows = (rows: readonly (CartLine | CartBundle)[]) =>
    change(rows, 0, () => request(deleteCartLines, { cart_id: rows.map(({ cart_id }) => cart_id).join() }))

  const { run: ask } = useAction(async (verb: string, count: number, agreed: () => void) => {
    if (await showModal({ title: '提示', content: `确定要${verb}这${count}件商品吗？` })) agreed()
  })

  return {
    cartNumChange,
    bundleNumChange,
    deleteCart: (rows: readonly (CartLine | CartBundle)[]) =>
      rows.length
        ? ask('删除', rows.length, () => deleteRows(rows))
        : showToast({ title: '请选择要删除的商品' }),
    deleteBundling: (bundle: CartBundle) => ask('删除', 1, () => bundleNumChange(bundle, 0)),
    clearInvalidGoods: () => {
      const lines = invalidGoods.value
      return ask('清空', lines.length, () => deleteRows(lines))
    },
  }
}
