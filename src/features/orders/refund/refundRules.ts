import type { StepAction } from '@/ui/controls/quantity-stepper.vue'
import { timeStampTurnTime } from '@/services/time'
import type { OrderGoods } from '../contract'
import type { DetailRow } from '@/ui/content/detailRows'
import { splitPrice } from '../orderRules'
import type { refundData, RefundRecord } from './contract'

/** A line whose refund a customer can ask for. */
export interface RefundLine extends Pick<OrderGoods, 'order_goods_id' | 'sku_name' | 'sku_image' | 'num'> {
  rows: DetailRow[]
}

const row = (label: string, value?: string | number): DetailRow => ({ label, value: String(value ?? '') })

const makerRows = (attributes: OrderGoods['attr']) => [
  row('厂家：', attributes ? attributes.attr_factory : '暂无'),
  row('规格：', attributes ? attributes.attr_specs : '暂无'),
]

/** A line as the shop describes it for its refund. */
export const lineOf = (info: NonNullable<(typeof refundData)['data']>['order_goods_info']): RefundLine => ({
  ...info,
  rows: [
    ...makerRows(info.goods_attr),
    row('单价：', `￥${info.price}`),
    row('实付：', `￥${info.real_goods_money}`),
  ],
})

/** A line of an order whose lines are refunded together. */
export function orderLine(line: OrderGoods): RefundLine {
  const prices = splitPrice(line).map(({ price, num }, _, { length }) => {
    const unit = `￥${price || 0}`
    return length > 1 ? `${unit} x ${num}` : unit
  })
  return {
    ...line,
    rows: [
      ...makerRows(line.attr ?? line.goods_attr),
      row('数量：', line.num),
      row('单价：', prices.join('，')),
      row('实付：', `￥${line.real_goods_money || 0}`),
    ],
  }
}

/** How many of `max` units are to be refunded after a tap on "-" or "+" or a typed number. */
export function countUnits(action: StepAction, num: number, max: number) {
  const wanted = { '-': num - 1, '+': num + 1, input: Math.trunc(num) }[action]
  return Math.min(Math.max(wanted, 0), max)
}

/** How many units go back. */
export const refundedUnits = ({ refund_num, num }: RefundRecord) => refund_num || num

/** The money that comes back, or what was asked for if the shop doesn't say. */
export const moneyOf = ({
  refund_status,
  refund_real_money: real,
  refund_apply_money: asked,
}: RefundRecord) => (refund_status === 3 && Number(real) > 0 ? real : Number(asked) > 0 ? asked : undefined)

const channels: Partial<Record<number, string>> = { 1: '原路退款', 2: '线下退款' }

/** What the details of a refund show. */
export function refundRows(refund: RefundRecord): DetailRow[] {
  const money = moneyOf(refund)
  const time = timeStampTurnTime(refund.refund_time)
  return [
    row('退款方式：', refund.refund_type === 1 ? '仅退款' : '退款退货'),
    ...(refund.refund_status === 3
      ? [row('退款途径：', channels[refund.refund_money_type] ?? '退款到余额')]
      : []),
    row('退款原因：', refund.refund_reason),
    ...(money ? [row('退款金额：', `￥${money}`)] : []),
    row('退款编号：', refund.refund_no),
    row('申请时间：', timeStampTurnTime(refund.refund_action_time)),
    ...(time ? [row('退款时间：', time)] : []),
    ...(refund.refund_remark ? [row('退款说明：', refund.refund_remark)] : []),
    ...(refund.use_point > 0 ? [row('退款积分：', refund.use_point)] : []),
  ]
}
