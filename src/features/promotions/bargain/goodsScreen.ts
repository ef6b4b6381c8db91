/*
 * Gives the goods screen its rules for bargains: how to load the goods, which buttons to show and
 * how a bargain begins. `buttons` picks the action from the state of the goods and leaves the
 * start to `start`, which goes through the selector or straight to `startBargain`. Both ways end
 * in the same request, and then on the screen of the new bargain.
 */
import type { ActionButton, GoodsAction } from '@/features/goods/detail/screenRules'
import type { SkuMode } from '@/features/goods/sku/modes'
import type { PreparedSku } from '@/features/goods/sku/prepareSku'
import { purchaseRefusal } from '@/features/goods/sku/purchaseRefusal'
import { showToast } from '@/platform/dialogs'
import { useStillHere } from '@/platform/screens'
import { leaveTo, redirectTo } from '@/services/navigation'
import { request, toastIfFailed } from '@/services/request'
import { onePrice, type PromotionScreenRules } from '../goodsScreen/promotionScreen'
import { bargainDetail, bargainInfo, launchBargain, type BargainDetail } from './contract'

/** `checkCustomer` comes from `useCustomerCheck`, since a salesman starts the bargain for a customer. */
export function bargainScreen(checkCustomer: () => Promise<boolean>): PromotionScreenRules<BargainDetail> {
  /** Resolves with true when the bargain is known to have begun. */
  async function startBargain({ id }: BargainDetail, closeSelector?: () => void) {
    // Created before the first `await`, while the user is still on this screen, because the move
    // to the new bargain happens after two waits.
    const ifStillHere = useStillHere()
    if (!(await checkCustomer())) return false
    const reply = await request(launchBargain, { id })
    // Nobody knows whether the bargain has begun. The goods behind the selector will show it.
    if (reply.lost) closeSelector?.()
    if (toastIfFailed(reply)) return false
    ifStillHere(() => leaveTo('/promotionpages/bargain/launch/launch', { id: reply.data }))
    // Stays true even if the user has left in the meantime, since the bargain has begun all the
    // same.
    return true
  }
  const begin: SkuMode<BargainDetail> = {
    // A bargain is for a single piece, so the selector can't go above 1.
    bounds: () => ({ max: 1, maxBuy: 1 }),
    order: (goods, _, close) => startBargain(goods, close),
  }

  /** With several specifications, the selector opens first, and refuses customers who may not buy. Otherwise a toast does. */
  function start(goods: PreparedSku<BargainDetail>): GoodsAction<BargainDetail> {
    if (goods.sku_spec_format) return { mode: begin }
    const title = purchaseRefusal(goods)
    return { run: () => (title ? showToast({ title }) : startBargain(goods)) }
  }

  function buttons(goods: PreparedSku<BargainDetail>): ActionButton<BargainDetail>[] {
    const { launch_info, bargain_stock, sku_spec_format, show_price } = goods
    // Comes before the look at the stock, so that a customer can still reach a running bargain
    // when `bargain_stock` is 0.
    if (launch_info) {
      const run = () => redirectTo('/promotionpages/bargain/launch/launch', { id: launch_info.launch_id })
      return [{ text: '正在砍价', run }]
    }
    // With several specifications the button stays usable at 0, because the selector may offer
    // another one that is in stock.
    if (bargain_stock <= 0 && !sku_spec_format) return [{ text: '库存不足', disabled: true }]
    // `start` adds either `mode`, which opens the selector, or `run`, which acts at once.
    return [{ text: '去砍价', price: `最低¥ ${show_price}`, ...start(goods) }]
  }

  return {
    route: '/promotionpages/bargain/detail/detail',
    ids: { bargain_id: 'id' },
    returnIds: ['bargain_id'],
    sharedIds: ['bargain_id'],
    load: ({ bargain_id = '' }) => request(bargainDetail, { bargain_id }),
    skuRules: {
      // Each specification has its own `id` for starting a bargain, so another choice needs its
      // own record before `startBargain` can use it.
      reload: ({ bargain_id }, sku_id) => request(bargainInfo, { bargain_id, sku_id }),
      price: ({ floor_price }) => floor_price,
      // The selector goes by the pieces left for bargains, not by the ordinary `stock`.
      stock: ({ bargain_stock }) => bargain_stock,
    },
    over: () => '活动已结束',

    service: {
      topic: ({ sku_id, bargain_id }) => ({ sku_id, type: 'bargain', type_id: bargain_id }),
      leavesPromotion: true,
    },
    choose: start,
    buttons,

    tag: 'goods/detail_bargain_tag.png',
    name: '砍价',
    prices: onePrice('砍成价'),
    sold: ({ sale_num }) => sale_num,
    attributesRow: true,
  }
}
