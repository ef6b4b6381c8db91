import { addBundling } from '@/features/goods/detailContract'
import { showModal, showToast } from '@/platform/dialogs'
import { useAppState } from '@/services/appState'
import { editCartLine } from '@/services/cart'
import type { Reply } from '@/services/endpoint'
import { refused, request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { withQuantities } from './cartRows'
import { deleteCartLines, type CartBundle, type CartLine } from './contract'
import type { CartPage } from './useCartPage'

/** What the customer can change in his cart. `calculate` asks for the money anew, where it is shown. */
export function useCartChanges({ load, held, unsaved, invalidGoods }: CartPage, calculate?: () => void) {
  const app = useAppState()

  /** Gives some rows another quantity; 0 deletes them. `taken` is called when the shop has taken it. */
  const change = (ids: number[], num: number, send: () => Promise<Reply>, taken?: () => void) =>
    unsaved.change(ids, num, async () => {
      const before = held.value
      const reply = await send()
      const isTaken = !refused(reply)
      // After a refusal or a loss the cart may hold something else than is shown, and a load that overlapped with a change
      // may not have it.
      const isOutdated = !isTaken || load.busy || held.value !== before
      if (isTaken) {
        const changed = (cart_id: number) => (ids.includes(cart_id) ? num : undefined)
        const { lines, packages } = held.value
        held.value = { lines: withQuantities(lines, changed), packages: withQuantities(packages, changed) }
        taken?.()
        void app.getCartNumber()
      }
      // Until the cart is known again, the customer sees what he has chosen, and nothing else is sent.
      if (reply.lost) await app.findCartAgain()
      if (isOutdated) await load.load()
      else calculate?.()
      return isTaken
    })

  const cartNumChange = ({ cart_id, bundle_goods }: CartLine, num: number) =>
    change(
      [cart_id],
      num,
      () => request(editCartLine, { cart_id, num }),
      () => {
        const known = app.cartList.find((row) => row.cart_id === cart_id)
        if (known) known.num = num
        // What is only sold together with it has changed, too.
        if (bundle_goods) void app.getCartList()
      },
    )

  const bundleNumChange = ({ cart_id, bl_id }: CartBundle, num: number) =>
    change([cart_id], num, () => request(addBundling, { id: bl_id, num }))

  const deleteRows = (ids: number[]) =>
    change(
      ids,
      0,
      () => request(deleteCartLines, { cart_id: ids.join() }),
      () => void app.getCartList(),
    )

  const { run: ask } = useAction(async (verb: string, count: number, agreed: () => void) => {
    if (await showModal({ title: '提示', content: `确定要${verb}这${count}件商品吗？` })) agreed()
  })

  return {
    cartNumChange,
    bundleNumChange,
    deleteCart: (ids: number[]) =>
      ids.length
        ? ask('删除', ids.length, () => deleteRows(ids))
        : showToast({ title: '请选择要删除的商品' }),
    deleteBundling: (bundle: CartBundle) => ask('删除', 1, () => bundleNumChange(bundle, 0)),
    clearInvalidGoods: () => {
      const ids = invalidGoods.value.map(({ cart_id }) => cart_id)
      return ask('清空', ids.length, () => deleteRows(ids))
    },
  }
}
