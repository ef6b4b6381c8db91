import { openLogin } from '@/features/account/openLogin'
import { openLoginAuth } from '@/features/qualifications/openLoginAuth'
import { showToast } from '@/platform/dialogs'
import { formatAddress, useScreen } from '@/platform/screens'
import { cart } from '@/services/cart'
import { cartRows, editBundling } from '@/services/cartContract'
import { request, toastIfFailed } from '@/services/request'
import { addOnce, onePer } from '@/services/sendOnce'
import { isLoggedIn } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import type { BundlingTerms } from './detailContract'
import { buyBtnAuth } from './salesControl'
import { inCartText } from './sku/cartAdder'

/** How many of a package the cart holds. */
async function countInCart(bl_id: number) {
  const { bundling, ...reply } = await request(cartRows, { keywords: '' })
  return { ...reply, data: bundling.find((held) => held.bl_id === bl_id)?.num ?? 0 }
}

/** The shop expects the number that the cart is to hold afterwards, not the number to add. */
const addPackages = onePer((id: number) =>
  addOnce((num: number, held: number) => request(editBundling, { id, num: held + num }), {
    ask: () => countInCart(id),
    isDone: (now, held, num) => now === held + num,
    tell: (now) => inCartText(now, '套'),
  }),
)

/** The button that adds a package. It is also enabled when a tap opens the prompt for papers that the customer lacks. */
export function bundlingButton(bundling: Pick<BundlingTerms, 'sale_control'>) {
  const { text, disabled } = buyBtnAuth(bundling, '加入购物车')
  return { text, disabled: disabled && !bundling.sale_control?.popup_type }
}

/** Puts combination packages into the cart. Visitors log in first, and come back to the screen. */
export function useAddBundling() {
  const screen = useScreen()

  return useAction(
    async ({ bl_id, sale_control }: Pick<BundlingTerms, 'bl_id' | 'sale_control'>, num: number) => {
      if (!isLoggedIn()) return openLogin(formatAddress(screen))
      if (sale_control?.popup_type) return openLoginAuth(sale_control)
      // If an earlier change has failed, the customer has already read why.
      if (!(await cart.saved())) return
      const { code, data, message } = await addPackages(bl_id)(num)
      if (toastIfFailed({ code, message: typeof data === 'string' && data ? data : message })) return
      showToast({ title: '加入购物车成功' })
      void cart.updateCart()
    },
  )
}
