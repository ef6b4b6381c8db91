import { ref } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import { goodsForCategory } from '@/features/goods/detailContract'
import { ordinary, prepareSku } from '@/features/goods/sku/prepareSku'
import { formatAddress, isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { request, toastIfFailed } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { isLoggedIn } from '@/services/session'
import { openPopup } from '@/ui/popups/openPopup'

/**
 * Resolves with nothing when the user has left or has chosen a different item meanwhile, and after a failure, which shows a
 * toast. When the shop no longer has the item, the home screen opens.
 */
export async function loadCategorySku(sku_id: number, isNewest: () => boolean) {
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  const reply = await request(goodsForCategory, { sku_id })
  if (!isOnTop(screen) || !isNewest() || toastIfFailed(reply)) return undefined
  const { data, timestamp } = reply
  const sku = prepareSku({ data: { goods_sku_detail: data }, timestamp }, ordinary)
  if (!sku) ifStillHere(() => redirectTo(entryRoute))
  return sku
}

/** The goods item whose popup is on its way. */
export const openingSku = ref<number>()

const fetchPopup = () => import('./qx-goods-sku-category.vue')

/** Lets the customer choose the specification and quantity of a goods item in the cart. The newest tap wins. */
export async function openCategorySku(sku_id: number) {
  if (!isLoggedIn()) return openLogin(formatAddress(useScreen()))
  if (openingSku.value === sku_id) return
  openingSku.value = sku_id
  const ifStillHere = useStillHere()
  const isNewest = () => openingSku.value === sku_id
  // If the popup's code is lost here, `openPopup` asks for it again, and shows a toast when that fails, too.
  const [goods] = await Promise.all([loadCategorySku(sku_id, isNewest), fetchPopup().catch(() => undefined)])
  if (!isNewest()) return
  openingSku.value = undefined
  if (goods) ifStillHere(() => openPopup(fetchPopup, { goods }))
}
