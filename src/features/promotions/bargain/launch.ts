import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import type { Tone } from '@/ui/content/status-tag.vue'
import type { BargainLaunch } from './contract'

export const launchRoute = '/promotionpages/bargain/launch/launch'
export const openLaunch = (launch_id: number) => redirectTo(launchRoute, { id: launch_id })

/** The states of a bargain, by its `status`. */
export const bargainStates: readonly { name: string; tone: Tone }[] = [
  { name: '正在砍价', tone: 'orange' },
  { name: '砍价成功', tone: 'green' },
  { name: '砍价失败', tone: 'red' },
]

/** The `status` of a bargain. Once its goods are bought it has succeeded, even if the shop says that it still runs. */
export const statusOf = ({ status, order_id }: Pick<BargainLaunch, 'status' | 'order_id'>) =>
  order_id ? 1 : status

/** A part of a whole in per cent; 0 without a whole. */
const share = (part: number, whole: number) => (whole > 0 ? (part / whole) * 100 : 0)

/** How much of the possible reduction is reached, rounded down: only a finished bargain has 100 per cent. */
export const progress = ({ price, floor_price, curr_price }: BargainLaunch) =>
  Math.trunc(share(toCents(price) - toCents(curr_price), toCents(price) - toCents(floor_price)))

/** How much of the ordinary price has been cut. */
export const progressP = ({ price, curr_price }: Pick<BargainLaunch, 'price' | 'curr_price'>) =>
  Math.round(share(toCents(price) - toCents(curr_price), toCents(price)))

/** How much of the goods for bargains has been sold. */
export const soldShare = ({ sale_num, bargain_stock }: { sale_num: number; bargain_stock: number }) =>
  Math.round(share(sale_num, bargain_stock + sale_num))

export interface LaunchButton {
  text: string
  /** Absent when a tap does nothing. */
  does?: 'buy' | 'cut' | 'list'
  primary?: boolean
}

const more = (text: string, primary = true): LaunchButton => ({ text, does: 'list', primary })

/** What the user can do with a bargain, as the customer who started it or as a friend. */
export function launchButtons(launch: BargainLaunch): LaunchButton[] {
  const { self, cut, bargain_status, bargain_stock, buy_type, order_id } = launch
  const status = statusOf(launch)
  if (!self) {
    if (status !== 0) return [more('我也要低价拿')]
    return [cut ? more('我也要低价拿', false) : { text: '帮好友砍一刀', does: 'cut', primary: true }]
  }
  if (status === 1) {
    const buy: LaunchButton = { text: '立即购买', does: 'buy', primary: true }
    return [more('低价拿更多商品', false), ...(order_id ? [] : [buy])]
  }
  if (bargain_status !== 1) return [{ text: '活动已结束' }, more('更多砍价商品')]
  if (bargain_stock <= 0) return [{ text: '已售罄' }, more('更多砍价商品')]
  if (status === 2) return [more('低价拿更多商品')]
  return buy_type === 0 ? [{ text: '不砍了，直接购买', does: 'buy' }] : []
}

export function buyLaunch({ launch_id }: BargainLaunch) {
  orderSeeds.bargainOrderCreateData.set({ launch_id })
  redirectTo('/promotionpages/bargain/payment/payment')
}
