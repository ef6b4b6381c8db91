/*
 * Opens seven screens with an old reply, swaps the reply, comes back to the screen and waits for
 * the new text. A row gives the screen, the address of its request, both replies and the text that
 * each must lead to. The replies sit in one object that the open screen goes on asking, so
 * changing an entry is enough to change what the shop says.
 */
import type { Component } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import Detail from '@/screens/copyPage/order/detail/detail.vue'
import DetailPoint from '@/screens/copyPage/order/detail_point/detail_point.vue'
import Virtual from '@/screens/copyPage/order/detail_virtual/detail_virtual.vue'
import Pay from '@/screens/otherpages/pay/index/index.vue'
import CodeDetail from '@/screens/otherpages/verification/detail/detail.vue'
import { openScreen } from '@tests/openScreen'
import Logistics from './logistics/logistics.vue'
import RefundDetail from './refund_detail/refund_detail.vue'

const order = { order_id: 31, order_status: 1, order_status_name: '待发货', order_goods: [] }
/**
 * Of 5 uses, `verify_num` are gone: 1 leaves 4 and 2 leaves 3, which are the numbers the row
 * expects.
 */
const service = (verify_num: number) => ({
  ...order,
  goods_class: 2,
  virtual_goods: { is_veirfy: 0, total_verify_num: 5, verify_num, verify_record: [] },
})
const parcel = (...remarks: string[]) => ({
  package_name: '包裹1',
  delivery_type: 1,
  trace: { success: true, list: remarks.map((remark) => ({ remark })) },
})
const refund = { order_goods_id: 2, refund_status: 1, refund_status_name: '等待卖家处理' }
const code = { item_array: [], remark_array: [], is_verify: 0 }

test.each<[string, Component, path: string, before: object, text: string, after: object, news: string]>([
  [
    'an order',
    Detail,
    'order/detail',
    order,
    '待发货',
    { ...order, order_status: 3, order_status_name: '已发货' },
    '已发货',
  ],
  ['a service', Virtual, 'order/detail', service(1), '剩余次数：4次', service(2), '剩余次数：3次'],
  [
    'an exchange',
    DetailPoint,
    'pointexchange/api/order/info',
    { order_id: 5, order_status: 0 },
    '待支付',
    { order_id: 5, order_status: -1 },
    '已关闭',
  ],
  [
    'the parcels of an order',
    Logistics,
    'order/package',
    [parcel('已揽收')],
    '已揽收',
    [parcel('已揽收', '派送中')],
    '派送中',
  ],
  [
    'a refund',
    RefundDetail,
    'orderrefund/detail',
    refund,
    '等待卖家处理',
    { ...refund, refund_status: 3, refund_status_name: '已退款' },
    '已退款',
  ],
  [
    'a payment',
    Pay,
    'pay/info',
    { pay_money: '88.00', pay_status: 0 },
    '￥88.00',
    { pay_money: '88.00', pay_status: 2 },
    '已支付',
  ],
  [
    'a code to redeem',
    CodeDetail,
    'verify/verifyInfo',
    code,
    '确认使用',
    { ...code, is_verify: 1 },
    '已核销',
  ],
])(
  'a user who comes back to %s sees the latest state',
  async (_, screen, path, before, text, after, news) => {
    onTestFinished(() => {
      localStorage.clear()
      sessionStorage.clear()
    })
    const answers = { 'verify/checkisverifier': { code: 0, data: 1 }, [path]: before }
    // One address serves all rows: it carries `order_id`, `order_goods_id` and `code` together,
    // whichever a screen reads.
    const address = '/copyPage/order/detail/detail?order_id=31&order_goods_id=2&code=M1'
    const { shows, text: shown, comeBack } = openScreen(screen, address, answers)
    await shows(text)
    // Without this, a text that was there from the start would pass for the news.
    expect(shown()).not.toContain(news)
    // This must come before `comeBack`, or the screen would load the old state once more.
    answers[path] = after
    await comeBack()
    await shows(news)
  },
)
