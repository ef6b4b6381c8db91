import { openLogin } from '@/features/account/openLogin'
import { goodsForCategory } from '@/features/goods/detailContract'
import { ordinary, prepareSku } from '@/features/goods/sku/prepareSku'
import { formatAddress, topScreen } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { openPopup } from '@/ui/popups/openPopup'

/** Absent when it can't be had, which the user is told. When the shop no longer has it, the home screen opens. */
export async function loadCategorySku(sku_id: number) {
  const screen = topScreen.value
  const reply = await request(goodsForCategory, { sku_id })
  if (topScreen.value !== screen || refused(reply)) return undefined
  const { data, timestamp } = reply
  const sku = prepareSku({ data: { goods_sku_detail: data }, timestamp }, ordinary)
  if (!sku) redirectTo(entryRoute)
  return sku
}

/** Lets the customer choose the specification and quantity of a goods item in the cart. */
export async function openCategorySku(sku_id: number) {
  if (!useAppState().token) return openLogin(formatAddress(topScreen.value))
  const goods = await loadCategorySku(sku_id)
  if (goods) await openPopup(() => import('./qx-goods-sku-category.vue'), { goods })
}
