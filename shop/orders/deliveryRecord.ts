/*
 * Turns the delivery of an order into the fields that the app shows, in a different shape for
 * virtual goods, pickup in a store, and goods that are brought or sent. The code for collecting or
 * using goods is computed from the order's id and the time of its first event, so it stays the
 * same as long as these do. It is added only after payment.
 */
import type { Order as OrderRecord } from '../../src/features/orders/contract.ts'
import type { Sent } from '../protocol.ts'
import { timeOf } from './events.ts'
import type { Order } from './order.ts'
import { refundStatusOf } from './refund/record.ts'

/** The code with which customers collect goods and use services. */
export const codeOf = ({ order_id, events }: Order) =>
  String((order_id * 7_368_787 + (events[0]?.time ?? 0) * 31) % 100_000_000).padStart(8, '0')

/** Who has redeemed the code; the clerk for orders from before the shop's start. */
export const verifierName = ({ verifier }: Order) => verifier?.nickname ?? '沈佳'

/** Courses come as cards, other services are used with a code. */
export const hasCards = ({ lines: [line] }: Order) => line?.sku.goods.categories.at(-1)?.name === '培训课程'

const codePicture = (order: Order) => `upload/qrcode/${codeOf(order)}.png`

/** How the customer gets the goods. */
export function deliveryRecord(order: Order): Sent<OrderRecord> {
  const { buyer, delivery } = order
  const { title: delivery_type_name, type } = delivery
  // Goes by the events, not the present status, so that shipped and completed orders count as paid
  // too.
  const isPaid = timeOf(order, 'paid') > 0
  // Until payment only the phone number is sent, as spreading `false` adds nothing.
  if (type === 'virtual') return { mobile: delivery.mobile, ...(isPaid && virtualRecord(order)) }
  if (type === 'store') {
    const { store, mobile } = delivery
    return {
      delivery_type_name,
      name: buyer.realname,
      mobile,
      delivery_store_id: store.store_id,
      delivery_store_name: store.store_name,
      delivery_store_info: { ...store, full_address: `${store.full_address} ${store.address}` },
      ...(isPaid && { delivery_code: codeOf(order), pickup: codePicture(order) }),
    }
  }
  const { name, mobile, full_address, address } = delivery.address
  // A deliverer appears only for a local delivery that has been shipped.
  return {
    delivery_type_name,
    name,
    mobile,
    full_address,
    address,
    buyer_ask_delivery_time: askedTime(order, delivery.askedTime),
    package_list:
      type === 'local' && timeOf(order, 'shipped')
        ? { deliverer: '王师傅', deliverer_mobile: '13800000031' }
        : undefined,
  }
}

/** The requested time, on the day of the order. */
function askedTime(order: Order, time = '') {
  // 0 if the customer asked for no time.
  if (!time) return 0
  const [hour = 0, minute = 0] = time.split(':').map(Number)
  // `setHours` works with milliseconds in the local time zone, hence the factor of 1000 both ways.
  return Math.floor(new Date(timeOf(order, 'unpaid') * 1000).setHours(hour, minute, 0) / 1000)
}

function virtualRecord(order: Order): Sent<OrderRecord> {
  const [line] = order.lines
  const code = codeOf(order)
  if (line && hasCards(order)) {
    // One card for each piece: two pieces with the code 00000012 get the numbers KC000000121 and
    // KC000000122.
    const cards = Array.from({ length: line.num }, (_, index) => ({
      card_info: {
        cardno: `KC${code}${index + 1}`,
        password: String((Number(code) * (index + 7)) % 1_000_000),
      },
    }))
    return { goods_class: 3, virtual_goods: cards }
  }
  const used = timeOf(order, 'completed')
  // A refund on the line outweighs completion, so `is_veirfy` is 2 even if the code has been used.
  // The code expires 365 days after payment.
  return {
    goods_class: 2,
    virtual_code: code,
    virtualgoods: codePicture(order),
    virtual_goods: {
      is_veirfy: line && refundStatusOf(line) > 0 ? 2 : used ? 1 : 0,
      total_verify_num: 1,
      verify_num: used ? 1 : 0,
      expire_time: timeOf(order, 'paid') + 365 * 24 * 3600,
      verify_record: used ? [{ verifier_name: verifierName(order), verify_time: used }] : [],
    },
  }
}
