import { openLogin } from '@/features/account/openLogin'
import { openLoginAuth } from '@/features/qualifications/openLoginAuth'
import { showToast } from '@/platform/dialogs'
import { formatAddress, useScreen } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { cartPackages } from '@/services/cart'
import { refused, request } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { isLoggedIn } from '@/services/session'
import { unsaved } from '@/services/unsaved'
import { useAction } from '@/ui/form/useAction'
import { addBundling, type BundlingTerms } from './detailContract'
import { buyBtnAuth } from './salesControl'

/** How many of a package the cart holds. */
async function countInCart(bl_id: number) {
  const { bundling, ...reply } = await request(cartPackages, { keywords: '' })
  return { ...reply, data: bundling.find((held) => held.bl_id === bl_id)?.num ?? 0 }
}

/** What was asked for last. `total` is what the cart holds with that; the shop is told this, not what is added. */
let sent = { bl_id: 0, num: 0, total: 0 }

const addOnce = sendOnce(
  async (bl_id: number, num: number) => {
    const { data: held, ...known } = await countInCart(bl_id)
    // Nothing has been sent that may have arrived.
    if (known.code < 0) return { ...known, lost: false, data: undefined }
    sent = { bl_id, num, total: held + num }
    return request(addBundling, { id: bl_id, num: sent.total })
  },
  {
    ask: countInCart,
    isDone: (total, bl_id, num) => total === sent.total && bl_id === sent.bl_id && num === sent.num,
  },
)

/** The button that does it. It also leads to the papers that a customer lacks. */
export function bundlingButton(bundling: Pick<BundlingTerms, 'sale_control'>) {
  const { text, disabled } = buyBtnAuth(bundling, '加入购物车')
  return { text, disabled: disabled && !bundling.sale_control?.popup_type }
}

/** Puts combination packages into the cart. Whoever has to log in for it comes back to the screen. */
export function useAddBundling() {
  const screen = useScreen()

  return useAction(
    async ({ bl_id, sale_control }: Pick<BundlingTerms, 'bl_id' | 'sale_control'>, num: number) => {
      if (!isLoggedIn()) return openLogin(formatAddress(screen))
      if (sale_control?.popup_type) return openLoginAuth(sale_control)
      // What has failed was told.
      if (!(await unsaved.saved())) return
      const { code, data, message } = await addOnce(bl_id, num)
      if (refused({ code, message: typeof data === 'string' && data ? data : message })) return
      showToast({ title: '加入购物车成功' })
      await useAppState().updateCart()
    },
  )
}
