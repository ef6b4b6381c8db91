import { addBundling } from '@/features/goods/detailContract'
import { showModal, showToast } from '@/platform/dialogs'
import { useAppState } from '@/services/appState'
import { editCartLine } from '@/services/cart'
import type { Reply } from '@/services/endpoint'
import { refused, request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { limitsOf, type BundleRow, type CartRow } from './cartRows'
import { deleteCartLines } from './contract'
import type { CartPage } from './useCartPage'

/** What the customer can change in his cart. `calculate` asks for the money anew, where it is shown. */
export function useCartChanges({ load, cartData, bundling, invalidGoods }: CartPage, calculate?: () => void) {
  const app = useAppState()

  /** Sends a change, and shows what has come of it. Resolves with whether the shop has taken it. */
  async function send(change: Promise<Reply>, show: (isTaken: boolean) => void) {
    const before = cartData.value
    const reply = await change
    const isTaken = !refused(reply)
    if (reply.lost) void app.findCartAgain()
    show(isTaken)
    // After a refusal or a loss the cart may hold something else than is shown, and a load that overlapped with a change may
    // not have it.
    if (!isTaken || load.busy || cartData.value !== before) void load.load()
    else calculate?.()
    if (isTaken) void app.getCartNumber()
    return isTaken
  }

  /** The new quantity shows at once, and the old one again when the shop refuses. */
  const { run: save, busy: modifyFlag } = useAction(
    async (row: CartRow | BundleRow, num: number, change: () => Promise<Reply>) => {
      const before = row.num
      row.num = num
      isSaved = await send(change(), (isTaken) => {
        if (!isTaken) row.num = before
      })
    },
  )

  let isSaved = true
  let saving = Promise.resolve()

  /** Changes can't overtake each other: while one is being saved, taps do nothing and typed numbers wait. */
  async function edit(isTyped: boolean, ...change: Parameters<typeof save>) {
    if (isTyped) await saving
    if (!modifyFlag.value) saving = save(...change)
  }

  function cartNumChange(line: CartRow, wanted: number, isTyped = false) {
    const { cart_id, sku_id } = line
    const { min, max } = limitsOf(line)
    const num = Math.max(Math.min(wanted, max), min)
    return edit(isTyped, line, num, async () => {
      const reply = await request(editCartLine, { cart_id, num })
      const known = app.cartList.find((row) => row.sku_id === sku_id)
      if (known && reply.code >= 0) known.num = num
      // What is only sold together with it has changed, too.
      if (line.bundle_goods) void app.getCartList()
      return reply
    })
  }

  const editBundling = ({ bl_id }: BundleRow, num: number) => request(addBundling, { id: bl_id, num })

  const bundleNumChange = (bundle: BundleRow, num: number, isTyped = false) =>
    edit(isTyped, bundle, num, () => editBundling(bundle, num))

  const { run: remove } = useAction(async (ids: number[], content: string, change?: () => Promise<Reply>) => {
    if (!(await showModal({ title: '提示', content }))) return
    const stays = ({ cart_id }: { cart_id: number }) => !ids.includes(cart_id)
    await send(change?.() ?? request(deleteCartLines, { cart_id: ids.join() }), (isTaken) => {
      if (!isTaken) return
      cartData.value = cartData.value.filter(stays)
      bundling.value = bundling.value.filter(stays)
      invalidGoods.value = invalidGoods.value.filter(stays)
      void app.getCartList()
    })
  })

  const question = '确定要删除这些商品吗？'

  return {
    cartNumChange,
    bundleNumChange,
    /** Waits for quantities that are being saved. Resolves with whether the shop has taken the last one. */
    async saved() {
      if (!modifyFlag.value) return true
      while (modifyFlag.value) await saving
      return isSaved
    },
    deleteCart: (ids: number[]) =>
      ids.length ? remove(ids, question) : showToast({ title: '请选择要删除的商品' }),
    deleteBundling: (bundle: BundleRow) => remove([bundle.cart_id], question, () => editBundling(bundle, 0)),
    clearInvalidGoods: () =>
      remove(
        invalidGoods.value.map(({ cart_id }) => cart_id),
        '确定要清空这些商品吗？',
      ),
  }
}
