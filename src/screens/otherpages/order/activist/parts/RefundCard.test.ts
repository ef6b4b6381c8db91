/*
 * Mounts the card of a refund with data read through the `refundDetail` contract, and checks its
 * texts and the events it emits. `sent` has what the cases share; each test adds the fields it is
 * about.
 */
import { expect, test, vi } from 'vitest'
import { refundDetail } from '@/features/orders/refund/contract'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import RefundCard from './RefundCard.vue'

/**
 * With `num` 5, a case without `refund_num` is about 5 pieces, while `refund_num` 2 makes it ×2.
 */
const sent = { order_no: 'DD1', sku_name: '口罩', order_goods_id: 7, price: '10.00', num: 5 }

test.each([
  [
    'asked for',
    { refund_status: 1, refund_status_name: '等待卖家处理', refund_num: 2, refund_apply_money: '20.00' },
    '退款中',
    '等待卖家处理￥10.00 ×2共2件商品 退款：￥20.00',
  ],
  [
    'paid in part',
    {
      refund_status: 3,
      refund_status_name: '已退款',
      refund_apply_money: '50.00',
      refund_real_money: '45.50',
    },
    '退款成功',
    '已退款￥10.00 ×5共5件商品 退款：￥45.50',
  ],
  [
    'refused',
    { refund_status: -1, refund_status_name: '卖家已拒绝', refund_apply_money: '0.00' },
    '退款失败',
    '卖家已拒绝￥10.00 ×5共5件商品 退款：￥0.00',
  ],
])('a refund that was %s says for how many pieces and how much', (_, fields, state, text) => {
  // `refund_real_money` wins over `refund_apply_money`: of 50.00 asked for, 45.50 is shown. Where
  // it's absent, the sum asked for is shown, even 0.00.
  const refund = readAs({ ...sent, ...fields }, refundDetail.data)
  const page = mount(RefundCard, { refund, busy: false })
  expect(page.querySelector('header')?.textContent.trim()).toBe(`订单号：DD1${state}`)
  const parts = page.querySelectorAll('.refund-card__price, article > p')
  // The parts are joined without a space, so the name of the state runs straight into the price.
  expect([...parts].map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim()).join('')).toBe(text)
})

test('a refund names what the goods are', () => {
  const goods_attr = { attr_factory: '青陌药业', attr_specs: '大号', attr_validity: '2027-03-31' }
  const facts = { goods_attr, unit: '盒', stock: 9, business_scope_name: '器械' }
  const page = mount(RefundCard, { refund: readAs({ ...sent, ...facts }, refundDetail.data), busy: false })
  expect([...page.querySelectorAll('li')].map(({ textContent }) => textContent)).toEqual([
    ...['青陌药业', '库存：9', '规格：大号', '单位：盒', '效期：2027-03-31', '经营范围：器械'],
  ])
})

test('a tap on a button of a refund does what it says', () => {
  const refund_action = [
    { event: 'orderRefundCancel', title: '撤销申请' },
    { event: 'orderRefundDelivery', title: '填写物流' },
  ]
  const [open, run] = [vi.fn(), vi.fn()]
  const refund = readAs({ ...sent, refund_action }, refundDetail.data)
  const page = mount(RefundCard, { refund, busy: false, onOpen: open, onRun: run })
  const buttons = [...page.querySelectorAll('button')]
  // The taps go in another order than `refund_action`, so the calls of `run` prove that a button
  // sends its own event and doesn't depend on its place in the list.
  for (const name of ['查看详情', '填写物流', '撤销申请'])
    buttons.find(({ textContent }) => textContent.trim() === name)?.click()
  expect(open).toHaveBeenCalledOnce()
  expect(run.mock.calls).toEqual([['orderRefundDelivery'], ['orderRefundCancel']])
})
