import type { DeliveryPackage } from '../../src/features/orders/contract.ts'
import { timeStampTurnTime } from '../../src/services/time.ts'
import { timeOf } from './events.ts'
import type { Order } from './order.ts'

const hour = 3600

/** The usual steps of a parcel, by the hours since it was sent. */
const way: [number, string][] = [
  [0, '【杭州仓库】商家已发货，快递员已揽收'],
  [5, '【杭州转运中心】快件已发往下一站'],
  [14, '【西湖营业部】快件已到达'],
  [18, '【西湖营业部】快递员正在为您派送，请保持电话畅通'],
]

function traceOf(order: Order, sent: number): DeliveryPackage['trace'] {
  const received = timeOf(order, 'completed')
  const until = received || Date.now() / 1000
  const steps = way
    .map(([after, remark]) => ({ remark, time: sent + after * hour }))
    .filter(({ time }) => time <= until)
  if (received) steps.push({ remark: '【西湖营业部】快件已签收，感谢使用', time: received })
  const list = steps.map(({ remark, time }) => ({ remark, datetime: timeStampTurnTime(time) }))
  return { success: true, list, reason: '' }
}

/** The parcels in which an order was sent. One with three lines or more takes three, and the shop's own van brings the last. */
export function packagesOf(order: Order): DeliveryPackage[] {
  const sent = timeOf(order, 'shipped')
  if (!sent || order.delivery.type !== 'express') return []
  const parcels = order.lines.length > 2 ? 3 : 1
  return Array.from({ length: parcels }, (_, index) => ({
    package_name: `包裹${index + 1}`,
    delivery_type: index === 2 ? 0 : 1,
    express_company_name: '示例快递',
    express_company_image: 'upload/entry/物流.png',
    delivery_no: `SL${sent}${order.order_id}${index + 1}`,
    trace: index
      ? { success: false, list: [], reason: '暂未查询到物流信息，请稍后再试' }
      : traceOf(order, sent),
  }))
}
