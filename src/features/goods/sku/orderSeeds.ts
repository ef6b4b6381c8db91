import { stored } from '@/platform/storage'

/** A goods item, or lines of the cart with their ids joined by ",". An empty example keeps the fields as they are. */
const anyOrder: { sku_id?: number; num?: number; cart_ids?: string } = {}

/** Links of the shop store it, with fields of their own. */
const anyPackage: { bl_id?: number; num?: number } = {}

const groupOrder = { pintuan_goods_id: 0, group_id: 0, num: 0 }

/**
 * What is to be ordered, by checkout. A goods screen or the cart stores it before it opens the checkout, which reads it
 * on every show and sends all of it to the shop.
 */
export const orderSeeds = {
  orderCreateData: stored('orderCreateData', anyOrder),
  seckillOrderCreateData: stored('seckillOrderCreateData', { seckill_id: 0, num: 0, sku_id: 0 }),
  pintuanOrderCreateData: stored('pintuanOrderCreateData', groupOrder),
  pinfanOrderCreateData: stored('pinfanOrderCreateData', groupOrder),
  topicOrderCreateData: stored('topicOrderCreateData', { topic_goods_id: 0, num: 0 }),
  groupbuyOrderCreateData: stored('groupbuyOrderCreateData', { groupbuy_id: 0, sku_id: 0, num: 0 }),
  presaleOrderCreateData: stored('presaleOrderCreateData', { presale_id: 0, sku_id: 0, num: 0 }),
  bargainOrderCreateData: stored('bargainOrderCreateData', { launch_id: 0 }),
  baleOrderCreateData: stored('baleOrderCreateData', { bale_id: 0, sku_list_json: '' }),
  comboOrderCreateData: stored('comboOrderCreateData', anyPackage),
  exchangeOrderCreateData: stored('exchangeOrderCreateData', { id: 0, sku_id: 0, num: 0 }),
}
