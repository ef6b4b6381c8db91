/*
 * Makes sure that screens load their data again when the customer returns to them. Each row names
 * a screen, its first data with a text they lead to, and the change with the text that must
 * follow. All screens run through the same steps: wait for the first text, swap the data, come
 * back, wait for the second.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import BlindBox from '../otherpages/blindBox/index/index.vue'
import Eggs from '../otherpages/game/smash_eggs/smash_eggs.vue'
import Bale from './bale/detail/detail.vue'
import BargainGoods from './bargain/detail/detail.vue'
import Combo from './combo/detail/detail.vue'
import GroupBuy from './groupbuy/detail/detail.vue'
import Invitation from './pintuan/order/order.vue'
import Presale from './presale/detail/detail.vue'
import PresaleOrder from './presale/order_detail/order_detail.vue'
import Topic from './topics/goods_detail/goods_detail.vue'

const end_time = Math.floor(Date.now() / 1000) + 9000
/**
 * Only goods/detail uses these fields, as a base under the row's own data. They describe goods on
 * sale and in stock, so each row states just what differs.
 */
const goods = {
  goods_id: 5,
  sku_id: 50,
  goods_state: 1,
  stock: 9,
  goods_stock: 9,
  bargain_stock: 9,
  end_time,
}
/**
 * Two of five members have joined, which leaves the 3 places in the first text; a count of 5 fills
 * the group.
 */
const group = { pintuan_num: 5, pintuan_count: 2, end_time }
const allowed = { view_price: 1, is_member_by: 1 }
const combo = { bl_name: '家庭药箱', bl_price: '22.18', sale_control: allowed }

test.each([
  ['goods are sold out', GroupBuy, {}, '立即抢购', { goods_stock: 0, buy_num: 5 }, '库存不足'],
  ['goods of a campaign are sold out', Topic, {}, '立即抢购', { stock: 0 }, '库存不足'],
  [
    'the final payment for booked goods is due',
    Presale,
    {},
    '立即预定',
    { purchased_num: 1, buying_num: 1 },
    '去付尾款',
  ],
  ['a bargain for the goods runs', BargainGoods, {}, '去砍价', { launch_info: { launch_id: 2 } }, '正在砍价'],
  ['a group is full', Invitation, group, '仅剩3个名额', { pintuan_count: 5 }, '该团已满员'],
  [
    'a bale has a new price',
    Bale,
    { status: 1, num: 3, price: '29.90' },
    '29.90元任选3件',
    { price: '39.90' },
    '39.90元任选3件',
  ],
  [
    'a package is sold out',
    Combo,
    { ...combo, bundling_goods: [{ num: 1, stock: 5 }] },
    '加入购物车',
    { bundling_goods: [{ num: 1, stock: 0 }] },
    '库存不足',
  ],
  [
    'blind boxes are sold out',
    BlindBox,
    { price: '19.90', blindbox_inventory: 1 },
    '￥19.90',
    { blindbox_inventory: 0 },
    '商品库存不足',
  ],
  [
    'a chance in a game is used up',
    Eggs,
    { status: 1, surplus_num: 2 },
    '2次机会',
    { surplus_num: 1 },
    '1次机会',
  ],
  [
    'a booked order is paid',
    PresaleOrder,
    { id: 1, order_status: 1, order_status_name: '待付尾款' },
    '待付尾款',
    { order_status: 2, order_status_name: '已完成' },
    '已完成',
  ],
])('a customer who comes back sees that %s', async (_, screen, first, before, change, after) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // The answers are functions that read `data` when they are called. Plain objects would go on
  // giving the first data after the swap.
  let data: object = first
  // One address serves all rows, so it carries each of the ids that the screens look for.
  const { shows, text, comeBack } = openScreen(
    screen,
    '/promotionpages/coming/back?id=1&bl_id=1&group_id=1',
    {
      'goods/detail': () => ({ goods_sku_detail: { ...goods, ...data } }),
      'pintuangroup/info': () => data,
      'bale/detail': () => data,
      'bundling/detail': () => data,
      'goods/info': () => data,
      'egg/info': () => data,
      'order/detail': () => data,
    },
  )
  await shows(before)
  // Were the second text there from the start, the last wait would prove nothing.
  expect(text()).not.toContain(after)
  // The change is laid over the first data, so fields it doesn't name, such as a bale's number,
  // stay as they were.
  data = { ...first, ...change }
  comeBack()
  await shows(after)
})
