import { personal } from '@/services/personal'

/** A goods item, or lines of the cart with their ids joined by ",". An empty example keeps the fields as they are. */
const anyOrder: { sku_id?: number; num?: number; cart_ids?: string } = {}

/** No screen of the app stores such an order. A page of the shop may do so, with fields of its own. */
const anyPackage: { bl_id?: number; num?: number } = {}

const groupOrder = { pintuan_goods_id: 0, group_id: 0, num: 0 }

/** Stays when the user logs in on the way to the checkout, but goes when a salesman switches to a different customer. */
const seed = <Order extends object>(key: string, example: Order) => personal(key, example, ['customer'])

/**
 * What is to be ordered, for each checkout. A goods screen or the cart stores it before it opens the checkout, which takes
 * it over once and sends all of it to the shop.
 */
export const orderSeeds = {
  orderCreateData: seed('orderCreateData', anyOrder),
  seckillOrderCreateData: seed('seckillOrderCreateData', { seckill_id: 0, num: 0, sku_id: 0 }),
  pintuanOrderCreateData: seed('pintuanOrderCreateData', groupOrder),
  pinfanOrderCreateData: seed('pinfanOrderCreateData', groupOrder),
  topicOrderCreateData: seed('topicOrderCreateData', { topic_goods_id: 0, num: 0 }),
  groupbuyOrderCreateData: seed('groupbuyOrderCreateData', { groupbuy_id: 0, sku_id: 0, num: 0 }),
  presaleOrderCreateData: seed('presaleOrderCreateData', { presale_id: 0, sku_id: 0, num: 0 }),
  bargainOrderCreateData: seed('bargainOrderCreateData', { launch_id: 0 }),
  baleOrderCreateData: seed('baleOrderCreateData', { bale_id: 0, sku_list_json: '' }),
  comboOrderCreateData: seed('comboOrderCreateData', anyPackage),
  exchangeOrderCreateData: seed('exchangeOrderCreateData', { id: 0, sku_id: 0, num: 0 }),
}
