import { openLogin } from '@/features/account/openLogin'
import { showToast } from '@/platform/dialogs'
import { formatAddress, useScreen } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { cartPackages } from '@/services/cart'
import { refused, request } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { storedToken } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { addBundling, type BundlingTerms } from './detailContract'

/** The cart holds as many of a package as were asked for last. */
const addOnce = sendOnce((id: number, num: number) => request(addBundling, { id, num }), {
  async ask() {
    const { bundling, ...reply } = await request(cartPackages, { keywords: '' })
    return { ...reply, data: bundling }
  },
  isDone: (packages, id, num) => packages.some((held) => held.bl_id === id && held.num === num),
})

/** Puts combination packages into the cart. Whoever has to log in for it comes back to the screen. */
export function useAddBundling() {
  const screen = useScreen()

  return useAction(async ({ bl_id }: Pick<BundlingTerms, 'bl_id'>, num: number) => {
    if (!storedToken()) return openLogin(formatAddress(screen))
    const { code, data, message } = await addOnce(bl_id, num)
    if (refused({ code, message: typeof data === 'string' && data ? data : message })) return
    showToast({ title: '加入购物车成功' })
    await useAppState().getCartNumber()
  })
}
