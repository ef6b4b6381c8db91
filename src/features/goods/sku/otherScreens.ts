import { showToast } from '@/platform/dialogs'
import type { IfStillHere } from '@/platform/screens'
import { leaveTo } from '@/services/navigation'

/** Presales have a screen of their own. */
export const openPresale = ({ presale_id: id, sku_id }: { presale_id: number; sku_id: number }) =>
  leaveTo('/promotionpages/presale/detail/detail', { id, sku_id })

/** Tells the user why a promotion can't be used, and leads to the same goods at their usual price. */
export function leavePromotion(sku_id: number, reason: string, ifStillHere: IfStillHere) {
  showToast({ title: reason })
  ifStillHere(() => leaveTo('/pages/goods/detail/detail', { sku_id }), 1000)
}
