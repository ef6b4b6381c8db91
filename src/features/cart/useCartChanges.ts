import { addBundling } from '@/features/goods/detailContract'
import { showModal, showToast } from '@/platform/dialogs'
import { useAppState } from '@/services/appState'
import { editCartLine } from '@/services/cart'
import type { Reply } from '@/services/endpoint'
import { refused, request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { deleteCartLines, type CartBundle, type CartLine } from './contract'
import type { CartPage } from './useCartPage'

/** What the customer can change in his cart. `calculate` asks for the money anew, where it is shown. */
export function useCartChanges({ load, held, unsaved, invalidGoods }: CartPage, calculate?: () => void) {
  const app = useAppState()

  /** Sends a change, and shows it when the shop has taken it. Resolves with whether it has. */
  async function send(change: Promise<Reply>, show: () => void) {
    const before = held.value
    const reply = await change
    const isTaken = !refused(reply)
    // After a refusal or a loss the cart may hold something else than is shown, and a load that overlapped with a change may
    // not have it.
    const isOutdated = !isTaken || load.busy || held.value !== before
    if (isTaken) {
      show()
      void app.getCartNumber()
    }
    if (reply.lost) void app.findCartAgain()
    if (isOutdated) void load.load()
    else calculate?.()
    return isTaken
  }

  /** Takes over a quantity that the shop has. */
  function hold(cart_id: number, num: number) {
    const change = <Row extends { cart_id: number }>(row: Row) =>
      row.cart_id === cart_id ? { ...row, num } : row
    const { lines, packages } = held.value
    held.value = { lines: lines.map(change), packages: packages.map(change) }
  }

  const cartNumChange = ({ cart_id, bundle_goods }: CartLine, num: number) =>
    unsaved.change(cart_id, num, () =>
      send(request(editCartLine, { cart_id, num }), () => {
        hold(cart_id, num)
        const known = app.cartList.find((row) => row.cart_id === cart_id)
        if (known) known.num = num
        // What is only sold together with it has changed, too.
        if (bundle_goods) void app.getCartList()
      }),
    )

  const editBundling = ({ bl_id }: CartBundle, num: number) => request(addBundling, { id: bl_id, num })

  const bundleNumChange = (bundle: CartBundle, num: number) =>
    unsaved.change(bundle.cart_id, num, () =>
      send(editBundling(bundle, num), () => hold(bundle.cart_id, num)),
    )

  const { run: remove } = useAction(async (ids: number[], verb = '删除', change?: () => Promise<Reply>) => {
    const content = `确定要${verb}这${ids.length}件商品吗？`
    if (!(await showModal({ title: '提示', content }))) return
    const stays = ({ cart_id }: { cart_id: number }) => !ids.includes(cart_id)
    await send(change?.() ?? request(deleteCartLines, { cart_id: ids.join() }), () => {
      const { lines, packages } = held.value
      held.value = { lines: lines.filter(stays), packages: packages.filter(stays) }
      void app.getCartList()
    })
  })

  return {
    cartNumChange,
    bundleNumChange,
    deleteCart: (ids: number[]) => (ids.length ? remove(ids) : showToast({ title: '请选择要删除的商品' })),
    deleteBundling: (bundle: CartBundle) => remove([bundle.cart_id], '删除', () => editBundling(bundle, 0)),
    clearInvalidGoods: () =>
      remove(
        invalidGoods.value.map(({ cart_id }) => cart_id),
        '清空',
      ),
  }
}
